/*
 * Follows captured pawns and goals from the user's counters into the two lobby chests, and on to
 * opening them. The fixture fills the meters before the lobby is loaded, since the lobby takes its
 * starting picture from them. While tokens fly or a lesson is shown, the shared waitlist is
 * paused, and several tests check that it holds back other popups and is released again. Timed
 * chests are covered too, with their reminders and the automatic opening at the end.
 */
#include "economy/chests/token_chest.h"

#include "account/user_manager.h"
#include "dice/dice_tutorial.h"
#include "economy/chests/kill_chest_lobby.h"
#include "economy/modals.h"
#include "engine/characters.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/waitlist_manager.h"
#include "foundation/yr_player_prefs.h"
#include "tests/support/game/game_fixture.h"
#include "tests/support/game/online_player.h"

namespace game {
namespace {

// A remainder is shown as the chest on the way: 25 of 10 gives two full chests and 5. An exact
// multiple shows a full chest and not an empty one, so 20 of 10 gives 10. A cap of 0 and a
// negative meter both count as nothing.
TEST(ChestProgress, CountsFullChestsAndShowsTheOneOnTheWay) {
  struct {
    int meter, cap, full, shown;
  } cases[] = {{7, 10, 0, 7},   {10, 10, 1, 10}, {25, 10, 2, 5},
               {20, 10, 2, 10}, {3, 0, 0, 0},    {-2, 10, 0, 0}};
  for (auto [meter, cap, full, shown] : cases) {
    ChestProgress progress = ChestProgress::Of(meter, cap);
    EXPECT_EQ(progress.full, full) << meter << "/" << cap;
    EXPECT_EQ(progress.shown, shown) << meter << "/" << cap;
  }
}

class TokenChests : public OnStage {
 protected:
  TokenChests() {
    user.killBoosterMul = user.goalBoosterMul = 2;
    user.lobbyBtnsOrder = {0};
    // The meters already include the new tokens. With three new captures the lobby starts at 11 -
    // 3 = 8 and counts up from there, while the text stops at the cap of 10.
    user.chestData = {
        .ChestKillMeter = 11, .ChestKillMaxCap = 10, .ChestGoalMeter = 7, .ChestGoalMaxCap = 10};
  }
  void OpenLobby() {
    game.LoadScene("HomeScene");
    game.Run(0.1f);
  }
  bool ShowsGoals(const char* count) {
    return game.Shows(engine::characters::Isolated(count) + " Goals");
  }
  bool IsPaused() { return The<WaitlistManager>().IsWaitlistPaused(); }
};

TEST_F(TokenChests, OpenWithThePictureOfTheLobby) {
  OpenLobby();
  struct {
    wire::ChestType type;
    const char* chest;
  } cases[] = {{wire::ChestType::KillChest, "KillChestLobby(Clone)/open/picture"},
               {wire::ChestType::GoalChest, "GoalChestLobby(Clone)/open/picture"}};
  for (auto [type, chest] : cases) {
    modals::OpenChestBox(type, {}, 0);
    EXPECT_EQ(game.Get<engine::Image>("chestClose").GetSprite(),
              game.Get<engine::Image>(chest).GetSprite())
        << chest;
  }
}

TEST_F(TokenChests, NewTokensFlyIntoTheirChest) {
  user.newKills = 3;
  OpenLobby();
  EXPECT_TRUE(game.Shows("8 / 10"));
  game.Run(1);
  EXPECT_TRUE(IsPaused());
  // The new captures are used up as soon as the flight has begun, though the waitlist is still
  // paused. Otherwise entering the lobby again would let the same tokens fly twice.
  EXPECT_EQ(user.newKills, 0);
  game.RunUntil([&] { return game.Shows("10 / 10"); });
  game.RunUntil([&] { return !IsPaused(); });
  EXPECT_TRUE(game.Shows("Open"));
}

TEST_F(TokenChests, BoostersAddTheirsLast) {
  user.chestData.ChestKillMeter = 7;
  user.newKills = 4;
  user.oldKillBoosterLeft = 5;
  user.newKillBoosterLeft = 3;
  OpenLobby();
  // The booster goes down from 5 to 3 one step at a time, so 4 has to be seen on the way. The
  // meter may reach 7 / 10 only after that, which shows that the boosted tokens come last.
  game.RunUntil([&] { return game.Shows("x2 · 4 left"); });
  game.RunUntil([&] { return game.Shows("x2 · 3 left"); });
  EXPECT_FALSE(game.Shows("7 / 10"));
  game.RunUntil([&] { return game.Shows("7 / 10"); });
  game.Run(2);
  EXPECT_TRUE(game.IsShown("KillChestLobby(Clone)/open/boost")) << "some are left";
}

TEST_F(TokenChests, GoalsFollowTheCaptures) {
  user.newKills = user.newGoals = 2;
  OpenLobby();
  EXPECT_TRUE(ShowsGoals("5 / 10"));
  game.RunUntil([&] { return ShowsGoals("7 / 10"); });
}

TEST_F(TokenChests, LeavingTheLobbyInMidFlightLosesNothing) {
  user.newKills = 3;
  user.newGoals = user.oldGoalBoosterLeft = 1;
  OpenLobby();
  // Stops in the middle of the flight. Leaving must release the waitlist and remove the tokens,
  // and coming back must show the final numbers at once, without a second flight.
  game.Run(1.2f);
  game.Tap("Store");
  game.Run(0.5f);
  EXPECT_FALSE(IsPaused());
  EXPECT_FALSE(game.IsShown("token"));
  game.Back();
  game.Run(0.2f);
  EXPECT_TRUE(game.Shows("Open"));
  EXPECT_TRUE(ShowsGoals("7 / 10"));
  EXPECT_FALSE(game.IsShown("GoalChestLobby(Clone)/open/boost")) << "the booster is used up";
}

TEST_F(TokenChests, WhoLogsOutInMidFlightLeavesNoneBehind) {
  user.newKills = 9;
  OpenLobby();
  game.Run(1.2f);
  // Replaces the user while tokens are in the air. Whatever is left of the flight must end with
  // the scene and not be carried over to the loading screen.
  The<UserManager>().Reload();
  game.LoadScene("LoadingScene");
  game.Run(0.5f);
  EXPECT_FALSE(game.IsShown("token"));
}

TEST_F(TokenChests, AFullChestExplainsItselfOnce) {
  user.canShowKillChestTutorial = true;
  bool isOfferShown = false;
  // Queues an offer of low priority for the same scene. It could be shown as soon as the waitlist
  // is free, so it reveals whether the lesson really keeps the list paused.
  The<WaitlistManager>().AddNewWaitlist([&] { isOfferShown = true; }, WaitlistType::None,
                                        "HomeScene", 0, 0, true, Priority::LOW);
  OpenLobby();
  game.Run(2);
  ASSERT_TRUE(game.Shows("Captures fill this chest. Open it!"));
  EXPECT_TRUE(IsPaused());
  game.Tap("KillChestLobby(Clone)");
  game.Run(2);
  EXPECT_FALSE(game.Shows("Captures fill this chest. Open it!"));
  EXPECT_FALSE(isOfferShown) << "nobody is sold anything in the middle of a lesson";
  EXPECT_TRUE(game.IsShown("LobbyMenu/hall") || game.IsShown("hall"));
  EXPECT_TRUE(YRPlayerPrefs::GetBool(Prefs::KillChestTutorialShown));
}

TEST_F(TokenChests, RemindersFollowTheTimeThatIsLeft) {
  user.kcFixEnabled = true;
  user.killChestAutoTimeLeft = 100'000;
  OpenLobby();
  game.Run(1.5f);
  // The reminder is noted in the preferences when it is shown. That is why it does not return in
  // the two seconds after it was closed, although the time left has hardly changed.
  EXPECT_TRUE(YRPlayerPrefs::GetBool(Prefs::KillChestAlert[2]));
  EXPECT_TRUE(IsOpen("KillChestInfoModal"));
  game.Tap("close");
  game.Run(1);
  game.Run(1);
  EXPECT_FALSE(IsOpen("KillChestInfoModal"));
  // At the end they can't be put off any longer.
  user.killChestAutoTimeLeft = 0.1f;
  game.RunUntil([&] { return game.Shows("The time is up!"); });
  game.Back();
  game.Run(1);
  EXPECT_TRUE(IsOpen("KillChestInfoModal"));
}

TEST_F(TokenChests, AreExplainedOnceTheyAreFull) {
  // The cap is 10, so 9 is the last count at which the explanation must stay away and 10 the first
  // at which it appears.
  for (int meter : {9, 10}) {
    user.chestData.ChestKillMeter = meter;
    modals::OpenKillChestInfoModal(1, true);
    EXPECT_EQ(IsOpen("KillChestInfoModal"), meter == 10);
  }
}

// From the chests to the dice that was in them: nothing comes between.
TEST_F(TokenChests, AnEndedTimeOpensAllBeforeAnythingElse) {
  user.kcFixEnabled = true;
  user.isDiceCollectedBefore = false;
  YRPlayerPrefs::SetBool(Prefs::KCTimeActive, true);
  auto& popups = The<WaitlistManager>();
  bool isNextShown = false;
  popups.AddNewWaitlist([&] { isNextShown = true; }, WaitlistType::None);
  Network::standIn = [](std::string_view) {};
  OpenLobby();
  game.Run(1);
  Network::standIn = nullptr;
  ASSERT_TRUE(IsOpen("KillChestRewardAfterTimer"));
  // The tutorial is set before the rewards are closed, because closing them is the moment at which
  // the next step is chosen.
  SetDiceTutorial(user, true);
  The<ModalManager>().CloseTopModal();
  // Gives the queue an explicit chance to go on. The popup that has waited since the beginning
  // must still stay behind the dice tutorial.
  popups.TryApplying();
  game.Run(1);
  EXPECT_TRUE(game.IsShown("tutorialShowDiceReward"));
  EXPECT_FALSE(isNextShown);
}

TEST_F(TokenChests, EndTheirTimeWhenAllAreOpened) {
  YRPlayerPrefs::SetBool(Prefs::KCTimeActive, true);
  modals::OpenKillChestRewardsModal();
  // The event carries a pointer to this list, so it has to live until Raise has returned. With 11
  // of 10 captures and 7 of 10 goals there is one full chest, and a single answer ends the time.
  wire::List<wire::ChestRewardData> goods{{.type = wire::GameCurrencyType::Gold, .count = 1}};
  EventChestData answer;
  answer.chestRewards = &goods;
  Raise("open-chest", answer);
  EXPECT_FALSE(YRPlayerPrefs::GetBool(Prefs::KCTimeActive));
}

TEST_F(TokenChests, AFullChestThatIsTappedInTheLightOpensOnce) {
  user.kcFixEnabled = true;
  int asked = 0;
  Network::standIn = [&](std::string_view message) {
    // Adds one for each message with the code OC, the request to open a chest. The hook refers to
    // a local counter, so it must be removed before the test ends.
    asked += message.find("\"OC\"") != message.npos;
  };
  OpenLobby();
  game.RunUntil([&] { return game.IsShown("rays"); });
  game.Run(0.6f);
  game.Tap("KillChestLobby(Clone)");
  game.Run(0.4f);
  game.TapAt({0, 0});
  // Long enough for the automatic opening to follow the taps. If it did not notice that the chest
  // was already being opened, a second request would be counted.
  game.Run(6);
  Network::standIn = nullptr;
  EXPECT_EQ(asked, 1);
}

TEST_F(TokenChests, AnEndedTimeWithoutAFullChestIsForgotten) {
  user.chestData.ChestKillMeter = 4;
  user.kcFixEnabled = true;
  user.killChestAutoTimeLeft = 0.5f;
  OpenLobby();
  game.Run(2);
  EXPECT_FALSE(YRPlayerPrefs::GetBool(Prefs::KCTimeActive));
  EXPECT_FALSE(IsOpen("KillChestInfoModal"));
  Network::standIn = [](std::string_view) {};
  game.Tap("KillChestLobby(Clone)");
  game.Run(0.1f);
  Network::standIn = nullptr;
  // The cap of 10 less the 4 captured leaves 6. The ended time has opened nothing, and a tap
  // explains the chest as usual.
  EXPECT_TRUE(game.Shows("Pawns to capture until this chest opens by itself: 6"));
}

}  // namespace
}  // namespace game
