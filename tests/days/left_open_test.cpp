/*
 * Opens a screen, changes the player's account at the server while the phone isn't told, and
 * checks that the open screen catches up by itself. The fixture starts a game and joins a club;
 * the tests then open screens, call PlayElsewhere and read the texts on the phone. PlayElsewhere
 * writes straight into the server's account, and the short sleep at its end makes the phone
 * connect again and learn the news. Its changes add up within a test, so expected numbers depend
 * on how often it has run.
 */
#include <gtest/gtest.h>

#include <set>

#include "account/modals.h"
#include "account/user_manager.h"
#include "clubs/modals.h"
#include "competitions/modals.h"
#include "dice/modals.h"
#include "economy/modals.h"
#include "engine/scroll_view.h"
#include "lobby/table_manager.h"
#include "net/network.h"
#include "social/friend_list_type.h"
#include "social/modals.h"
#include "social/profile/profile_card.h"
#include "tests/days/screens.h"
#include "wire/economy/dice_value.h"
#include "wire/social/club_directory.h"

// The player has done something on another phone, and the connection was away for a moment.
namespace game {
namespace {

struct OpenedScreen {
  const char* name;
  void (*open)();
};

TableManager& Lobby() { return *TableManager::InScene(); }

// The dice screens show dice 2 because PlayElsewhere changes the level and faces of that one.
constexpr OpenedScreen kScreens[] = {
    {"Home", [] {}},
    {"Store", [] { Lobby().OpenStore(0); }},
    {"Rewards", [] { Lobby().OpenRewardsPage(); }},
    {"Dices", [] { Lobby().OpenDiceCollection(); }},
    {"Profile", [] { modals::OpenProfileModal(CardOf(CurrentUser())); }},
    {"Settings", [] { modals::OpenProfileSettingsModal(); }},
    {"UserData", [] { modals::OpenUserDataModal(); }},
    {"Friends", [] { modals::OpenSimpleFriendList(FriendListType::Challenge, "INVITE"); }},
    {"Quests", [] { modals::OpenQuestModal(); }},
    {"Wheel", [] { modals::OpenMiniGame(); }},
    {"Cards", [] { modals::OpenPickCardLayer(); }},
    {"MagicChest", [] { modals::OpenMagicChestLayer(); }},
    {"MagicRoll", [] { modals::OpenMagicRollLayer(); }},
    {"Films", [] { modals::OpenRewardedAdsLayer(); }},
    {"Vault", [] { modals::OpenVault(); }},
    {"LeavingTheClub", [] { modals::OpenClubLeaveModal(); }},
    {"DiceLevel", [] { modals::OpenDiceInfoModal("2"); }},
    {"DiceInUse", [] { modals::OpenDiceSelectModal("2"); }},
    {"Dice", [] { modals::OpenNewDiceInfoModal("2", "DICE", NewDiceInfoType::Basic, false); }},
};

class LeftOpen : public testing::Test, public LifeOnScreens {
 protected:
  LeftOpen() {
    server.hasOffers = false;
    OpenGame();
    Pass(5);
    GoHome();
    // The screen for leaving a club and the club points both need a membership.
    Network::Send("us", "CG", wire::ClubGet{.name = "Our club"});
    Pass(2);
    GoHome();
  }

  // A call must change something on the open screen, or EXPECT_NE fails. So sums grow, and other
  // values alternate: the first call gives the name Somebody, dice 71 and one magic roll, the
  // second Else, dice 31 and two rolls.
  void PlayElsewhere() {
    bool isOdd = ++rounds_ % 2 == 1;
    wire::UserPayload& user = Account().user;
    user.name = isOdd ? "Somebody" : "Else";
    user.coins += 123'456;
    user.gems += 78;
    user.activeDice = isOdd ? "71" : "31";
    user.gameBuddy = {{"2", "2:Bram:avatar_4"}, {"3", "3:Cleo:avatar_6"}};
    if (isOdd) user.gameBuddy.erase("3");
    user.spins.push_back("1:9");
    user.magicRolls = {"1:1", "1:2"};
    if (isOdd) user.magicRolls.pop_back();
    user.vaultCoins += 1'000;
    user.magicChest += 2;
    user.cards += 2;
    user.adNum = isOdd ? 2 : 4;
    user.questData->quest1->progress = isOdd;
    user.chestData->ChestGoalMeter = isOdd ? 5 : 7;
    user.gameStat->killCount += 5;
    ++user.gameStat->gamesPlayed;
    user.userClubData->clubPoints += 1'500;
    user.dices["2"]->level = isOdd ? 4 : 3;
    wire::DiceValue faces(user.diceData["2"]);
    faces.Add(1, 2);
    user.diceData["2"] = faces.Packed();
    // From a score of 0 this makes 1,234,567, which the league test looks for as 1.23M.
    Account().league.score += 1'234'567;
    Sleep(10);
    Pass(5);
  }
  // But for those that count seconds.
  std::multiset<std::string> Texts() {
    // The order of the texts doesn't matter, but one that stands there twice must do so again.
    std::multiset<std::string> texts;
    for (const std::string& text : phone->Texts()) {
      if (!text.ends_with(" s")) texts.insert(text);
    }
    return texts;
  }

 private:
  int rounds_ = 0;
};

TEST_F(LeftOpen, LooksLikeOpenedAnew) {
  for (const OpenedScreen& screen : kScreens) {
    SCOPED_TRACE(screen.name);
    screen.open();
    Pass(2);
    auto before = Texts();
    PlayElsewhere();
    auto open = Texts();
    GoHome();
    screen.open();
    Pass(2);
    // Without this, a screen that shows none of the changes would pass the next check.
    EXPECT_NE(open, before);
    EXPECT_EQ(open, Texts());
    GoHome();
  }
}

// Others play on, so that only the player's own part is known.
TEST_F(LeftOpen, LeaguesAskForTheirTablesAgain) {
  modals::OpenLeagueModal();
  Pass(2);
  auto* list = phone->Find("scrollView").Get<ScrollView>();
  // Halfway down, so that a list that jumps back to an end when its table is renewed is noticed.
  list->SetNormalisedPosition({0, 0.5f});
  Pass(1);
  PlayElsewhere();
  EXPECT_TRUE(phone->Shows("1.23M"));
  EXPECT_NEAR(list->NormalisedPosition().y, 0.5f, 0.1f);
  GoHome();

  Lobby().OpenClub(true);
  Pass(2);
  // The second call in this test, so the club points are 2 * 1,500 = 3,000.
  PlayElsewhere();
  EXPECT_TRUE(phone->Shows("3,000"));
}

}  // namespace
}  // namespace game
