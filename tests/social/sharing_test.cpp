/*
 * Checks what the share button asks of the link service and which text it then hands to the phone.
 * Share() presses a fresh button, LastLink() reads the payload back out of the latest link
 * request, and the test answers that request itself. Only then is there a LastText(), which ends
 * with a line break followed by the link, if there is one.
 */
#include "engine/button.h"
#include "rules/game_data.h"
#include "social/club_manager.h"
#include "social/modals.h"
#include "social/share_btn.h"
#include "table/game_manager.h"
#include "tests/support/game/player.h"

namespace game {
namespace {

class SharingTest : public LoggedIn {
 protected:
  SharingTest() { Me().dynamicLinkMode = 1; }

  Button& Share(wire::DeepLinkType type) {
    Object& button = game.OpenXml(
        "<Button name='share' size='90 90' tap='OnClicked'><Box id='spinner'/><add:ShareBtn "
        "general='true'/></Button>");
    game.Run();
    // The type has to be set before the tap, as it decides what the link leads to.
    button.Get<ShareBtn>()->Init(type);
    button.Get<Button>()->Tap();
    game.Run();
    return *button.Get<Button>();
  }
  // Needs at least one link request; back() on an empty list is undefined.
  wire::DeepLinkPayload LastLink() {
    return wire::ReadShareText(phone.deepLinks.urls.back().request.at("PY")).value();
  }
  std::string LastText() { return phone.sharing.shared.back().content; }
};

TEST_F(SharingTest, ALinkLeadsToTheTable) {
  auto& games = *GameManager::Instance();
  for (auto [mode, text] :
       {std::pair{wire::GameMode::Private, "table"}, std::pair{wire::GameMode::Teamup, "team"}}) {
    games.MakeTable({.gameMode = mode, .gameType = wire::GameType::Ludo, .roomCost = 500});
    // Written after MakeTable(), into the game data of the table just made. The code has to turn
    // up both in the payload and in the words.
    games.gameData->roomId = "4711";
    Share(wire::DeepLinkType::GameInvite);
    EXPECT_EQ(LastLink().roomId, "4711");
    EXPECT_EQ(LastLink().gameMode, mode);
    EXPECT_EQ(LastLink().roomCost, 500);
    phone.deepLinks.urls.back().answer({.url = "https://play.example/x"});
    game.Run();
    EXPECT_NE(LastText().find("4711"), std::string::npos) << LastText();
    EXPECT_NE(LastText().find(text), std::string::npos) << LastText();
    EXPECT_TRUE(LastText().ends_with("\nhttps://play.example/x")) << LastText();
  }
}

TEST_F(SharingTest, ALinkLeadsToTheClub) {
  The<ClubManager>().clubData = wire::ClubData{.clubCode = "CLUB1", .badgeID = 7};
  Share(wire::DeepLinkType::ClubInvite);
  EXPECT_EQ(LastLink().clubCode, "CLUB1");
  EXPECT_EQ(LastLink().badgeID, 7);
}

TEST_F(SharingTest, TheButtonCanBeUsedAgain) {
  Button& button = Share(wire::DeepLinkType::Referral);
  // Blocked right after the tap and free again within 4 s, though the link request was never
  // answered.
  EXPECT_FALSE(button.IsInteractable());
  game.Run(4);
  EXPECT_TRUE(button.IsInteractable());
}

TEST_F(SharingTest, WithoutALinkTheWordsAreShared) {
  Share(wire::DeepLinkType::Referral);
  EXPECT_EQ(LastLink().userID, "user-1");
  // The answer carries no link, so the text stops after its line break and is shared all the same.
  phone.deepLinks.urls.back().answer({.error = ""});
  game.Run();
  EXPECT_TRUE(LastText().ends_with("\n")) << LastText();
}

TEST_F(SharingTest, ACodeCanBeEnteredOnce) {
  // True comes first on purpose: once the input modal has opened in the other round, it could not
  // be told whether this one kept it closed.
  for (bool hasEntered : {true, false}) {
    Me().installClaimed = hasEntered;
    modals::OpenReferralInfoModal(10, Me().gameCode);
    game.Run(1);
    game.Tap("Enter the code");
    EXPECT_EQ(IsOpen("InputModal"), !hasEntered);
  }
}

// Without a club or a table there is nothing to lead to, so the tap does not even ask for a link.
TEST_F(SharingTest, NobodyInvitesToAClubOrATableWithoutOne) {
  Me().clubData = nullptr;
  Share(wire::DeepLinkType::ClubInvite);
  Share(wire::DeepLinkType::GameInvite);
  EXPECT_TRUE(phone.deepLinks.urls.empty());
}

}  // namespace
}  // namespace game
