/*
 * Plays through the dialogs of the dice collection: cards, unlocking, crafting, giving and asking
 * for faces. The tests open a screen from the examples or through modals, tap on it, and change
 * the player or hand in an answer while it is open. Time passes only through the game's Run, so
 * what is expected right after a tap or an event must have happened at once. Where a request
 * matters, Network::standIn catches what is sent. LeftDice covers dialogs that were closed before
 * their answer came.
 */
#include <gmock/gmock.h>

#include <optional>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "dice/collection/dice_order.h"
#include "dice/collection/new_dice_info_modal.h"
#include "dice/modals.h"
#include "economy/chests/chest_box.h"
#include "economy/modals.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "lobby/table_manager.h"
#include "net/network.h"
#include "social/friends_manager.h"
#include "tests/support/game/player.h"
#include "wire/economy/dice_collection.h"
#include "wire/economy/dice_value.h"

namespace game {
namespace {

using DiceCollection = OnStage;

TEST_F(DiceCollection, PrizesComeFirstAndLockedDiceLast) {
  examples::Examples::Find("NewDiceInfoModal")->open();
  auto dice =
      SortedDice(The<ConfigManager>().GetDiceCollectionConfig(), user, NewDiceInfoType::Basic);
  // resize below would fill a shorter list up with empty names, and the test would compare those.
  ASSERT_GT(dice.size(), 9u);
  dice.resize(9);
  // Places 7 to 9, whose order is fixed; the two prizes may stand in either order at the front.
  std::vector<std::string> far(dice.begin() + 6, dice.end());
  EXPECT_EQ(far, (std::vector<std::string>{"3", "8", "21"}));
  // A name that is not among the nine is found at the end, at distance 9, so it fails here too.
  for (const char* ready : {"22", "15"})
    EXPECT_LT(std::ranges::find(dice, ready) - dice.begin(), 2);
}

TEST_F(DiceCollection, ACardOpensAllAboutItsDice) {
  examples::Examples::Find("DiceCollectionLayer")->open();
  // The mark for news is one key for each dice and player; "22" is the dice called Amber.
  std::string isNew = Prefs::NewBasicDiceCard + std::string("22::") + user.id;
  YRPlayerPrefs::SetBool(isNew, true);
  game.Run(1);
  game.Tap("Amber");
  game.Run(1);
  EXPECT_TRUE(The<ModalManager>().IsModalOpenByName("NewDiceInfoModal"));
  EXPECT_TRUE(game.Shows("Collect"));
  EXPECT_TRUE(game.Shows("+4") && game.Shows("(BASIC)"));
  EXPECT_FALSE(YRPlayerPrefs::HasKey(isNew)) << "or the settings grow with every look at a dice";
}

TEST_F(DiceCollection, UnlockedDicesTurnInACircle) {
  // Begins at index 0, Amber. Left of the first comes the last, "1" or Oak, and right of that the
  // first again.
  modals::OpenDiceUnlockModal({"22", "27", "1"}, 0);
  game.Run(1);
  EXPECT_TRUE(game.Shows("Amber"));
  game.Tap("left");
  game.Run();
  EXPECT_TRUE(game.Shows("Oak"));
  game.Tap("right");
  game.Run();
  EXPECT_TRUE(game.Shows("Amber"));
  EXPECT_TRUE(game.IsShown("dots"));
  modals::OpenDiceUnlockModal({"22"}, 0);
  EXPECT_FALSE(game.IsShown("dots")) << "where there is nothing to turn to";
}

TEST_F(DiceCollection, TheCheerForADiceLeavesTheLobbyFreeAgain) {
  examples::Examples::Find("DiceCompleteAnim")->open();
  // The cheer is there after one second and must have gone by the fourth, without a tap.
  game.Run(1);
  EXPECT_TRUE(game.Shows("Dice complete!"));
  game.Run(3);
  EXPECT_FALSE(game.Shows("Dice complete!"));
}

TEST_F(DiceCollection, TheBackKeyClosesWhatNeedsNoTimeToOpen) {
  // The plus turns each lambda into a plain function pointer, which gives the list one type to
  // loop over.
  for (auto open : {+[] { modals::OpenCollectionModal(); },
                    +[] { modals::OpenDiceReceiveModal(wire::List<wire::DiceReceived>()); },
                    +[] { modals::OpenCraftAnimationModal("31", 1, 1, 1); }}) {
    open();
    game.Run(1);
    EXPECT_TRUE(Modals().IsModalOpen());
    Raise("back-btn-pressed");
    // No Run in between: the key has to close the dialog at once.
    EXPECT_FALSE(Modals().IsModalOpen());
  }
}

// On another phone, or while the line was broken.
TEST_F(DiceCollection, CountsAnewWhatIsReadyWhenThePlayerWasFetched) {
  examples::Examples::Find("DiceCollectionLayer")->open();
  game.Run(1);
  // Changed behind the screen's back; only the event below makes it count again.
  user.readyBasicDices.resize(17);
  Raise("user-get");
  game.Run(0.5f);
  EXPECT_TRUE(game.Shows("17"));
}

// It may have opened over them.
TEST_F(DiceCollection, ShowsTheFacesOfAChestWhicheverWayItIsLeft) {
  // The collection lies below the chest here, so it is already open when the faces change and
  // can't rely on being opened to show them.
  examples::Examples::Find("HomeScene")->open();
  TableManager::InScene()->OpenDiceCollection();
  game.Run(1);
  int64_t faces = 1;
  for (auto leave : {&ChestBox::OnClickLobbyBtn, &ChestBox::OnClickDiceCollectionBtn}) {
    modals::OpenChestBox(wire::ChestType::None, {{.type = wire::GameCurrencyType::ItemDice}}, 0);
    // Each round adds one face: 1 becomes 1025 with two faces, then three. The screen has to show
    // 2/6 and then 3/6, so a text left from the round before can't pass.
    faces = faces << 10 | 1;
    user.myDices = {{"1", faces}};
    (game.world.Find<ChestBox>()->*leave)();
    game.Run(1);
    EXPECT_TRUE(game.Shows(std::to_string(wire::DiceValue(faces).FacesFound()) + "/6"));
  }
}

// Faces come and answers arrive while the player still chooses a friend.
TEST_F(DiceCollection, GivesACopyOfTheFaceThatWasTapped) {
  YRPlayerPrefs::SetBool(Prefs::BypassFBAuth, true);
  user.fbid = "me";
  The<FriendsManager>().AddGameBuddy("anna", "7", "avatar_3", "Anna");
  std::optional<wire::SendDice> given;
  // Looks at what is sent and keeps only the gift, since other messages may go out meanwhile.
  Network::standIn = [&](std::string_view json) {
    wire::Message<wire::SendDice> message;
    if (wire::FromJson(json, message) && message.PayloadURI == "SD") given = *message.Payload;
  };
  examples::Examples::Find("NewDiceInfoModal")->open();
  game.Run(1);
  game.Tap("faces");
  game.Run(1);
  EXPECT_FALSE(IsOpen("SimpleFriendsModal")) << "nobody gives their only copy";
  // The face with four copies to spare is face 6, as the last line expects.
  game.Tap("+4");
  game.Run(1);
  wire::Message<wire::List<wire::DiceReceived>> gift;
  // A gift of another face, number 2, arrives while the list of friends is open and the dialog
  // below may be drawn anew. The choice must stay with face 6.
  gift.Payload = {{.senderFbId = "anna", .DiceId = "22", .FaceId = 2}};
  The<UserManager>().OnMessage("SD", wire::ToJson(gift));
  game.Run(1.5f);
  game.Tap("Send a face");
  // The function is static and holds a reference to a local, so it is taken away before that goes.
  // It also has to happen before the ASSERT, which may leave the test early.
  Network::standIn = nullptr;
  ASSERT_TRUE(given);
  EXPECT_EQ(given->faceId, 6);
}

TEST_F(DiceCollection, NewsLeavesOpenWhatThePlayerHasOpened) {
  examples::Examples::Find("CraftList")->open();
  game.Run(1);
  auto before = game.Texts();
  // News about a dice makes the list refresh; the time after it is long enough for a redraw that
  // would fold up what was open.
  Raise("update_dice_collection_ui", std::string("7"));
  game.Run(1.5f);
  EXPECT_EQ(game.Texts(), before);
}

TEST_F(DiceCollection, AsksTheClubForTheFaceThatWasChosen) {
  examples::Examples::Find("AskPopup")->open();
  modals::OpenNewDiceInfoModal("22", "DICE_AMBER", NewDiceInfoType::Request, false);
  game.Run(1);
  std::vector<DiceFaceView*> faces;
  Modals().GetModal("NewDiceInfoModal")->CollectInChildren(faces);
  // Index 2 is the third picture, so the request must carry face 3.
  game.TapAt(faces[2]->Owner().Position());
  std::string asked;
  Network::standIn = [&](std::string_view json) { asked += json; };
  game.Tap("requestDiceButton");
  // Cleared before "asked" goes out of scope, as the function refers to it.
  Network::standIn = nullptr;
  EXPECT_THAT(asked, testing::HasSubstr("\"FI\":3"));
}

// What was given away can't be used for crafting.
TEST_F(DiceCollection, AGiftChangesWhatCanBeMade) {
  examples::Examples::Find("DiceCollectionLayer")->open();
  user.CalcReadyDiceCards(NewDiceInfoType::Craft);
  size_t before = user.readyCraftDices.size();
  ASSERT_GT(before, 0u);
  wire::Message<wire::SendDiceAck> answer;
  // The server's answer to a gift: the same dice with one copy of face 1 less.
  wire::DiceValue left(user.myDices["7"]);
  left.Add(1, -1);
  answer.Payload = wire::SendDiceAck{.diceID = "7", .diceValue = left.Packed()};
  The<UserManager>().OnMessage("SDA", wire::ToJson(answer));
  EXPECT_LT(user.readyCraftDices.size(), before);
  // Asks to spare as many sets as are left, which would leave none.
  EXPECT_FALSE(CanSpare(user, "7", left.Sets())) << "one set stays";
}

// Dices whose dialog is left before the server has answered, and opened anew.
class LeftDice : public LoggedIn {
 protected:
  // The player gets three of each face, uncollected. Collect comes after they are stored, so
  // "faces" is then the value the server would answer with, and the player's own lacks the mark.
  LeftDice() {
    for (int face = 1; face <= wire::DiceValue::kFaces; ++face) faces.Add(face, 3);
    Me().myDices = {{"1", faces.Packed()}, {"2", faces.Packed()}};
    faces.Collect();
  }
  // Leaves the dialog of the round before, if there is one, and taps in a new one. The request of
  // the old dialog stays unanswered.
  void Ask(const char* dice, NewDiceInfoType type, const char* button) {
    Modals().CloseTopModal();
    game.Run(1);
    modals::OpenNewDiceInfoModal(dice, "", type, false);
    game.Run(1);
    game.Tap(button);
  }
  // Lets a little time pass so the message can appear; it moves the game's clock.
  bool ShowsRefusal() {
    game.Run(0.2f);
    return game.Shows("That didn't work. Please try again.");
  }

  wire::DiceValue faces;
};

TEST_F(LeftDice, BringsAPrizeAndNoErrorWhenItWasAskedForTwice) {
  for (int i = 0; i < 2; ++i) Ask("1", NewDiceInfoType::Basic, "collectButton");
  Answer("CDR", wire::CollectDiceReward{.diceId = "1", .diceValue = faces.Packed()});
  Answer("CDR", wire::CollectDiceReward{.errorCode = 1});
  // The second request was refused only because the first had succeeded, so the player must not
  // hear of it.
  EXPECT_FALSE(ShowsRefusal());
  Ask("2", NewDiceInfoType::Basic, "collectButton");
  // The same error for a dice that was not collected is a real refusal. It names no dice, so the
  // game has to know which request it belongs to.
  Answer("CDR", wire::CollectDiceReward{.errorCode = 1});
  EXPECT_TRUE(ShowsRefusal());
  EXPECT_EQ(SentCodes(), "CDR, CDR, CDR");
}

TEST_F(LeftDice, IsCelebratedWhenItWasMade) {
  for (int i = 0; i < 2; ++i) Ask("31", NewDiceInfoType::Craft, "craftDiceButton");
  EXPECT_EQ(SentCodes(), "CRD, CRD");
  // No dialog of the dice is open when the answers come, so the celebration can't depend on it.
  Modals().CloseTopModal();
  game.Run(1);
  Answer("CRD", wire::CraftDiceReward{.baseDice = "1", .craftDiceId = "31"});
  Answer("CRD", wire::CraftDiceReward{.errorCode = 1});
  // The celebration waits in a list, which has to run again before it can open.
  The<WaitlistManager>().Resume();
  game.Run(1);
  EXPECT_TRUE(IsOpen("CraftAnimationModal"));
  EXPECT_FALSE(ShowsRefusal());
}

}  // namespace
}  // namespace game
