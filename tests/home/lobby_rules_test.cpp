// What the lobby decides about the player.

#include "home/lobby_rules.h"

#include "tests/support/game/player.h"
#include "wire/competitions/big_bet.h"

namespace game {
namespace {

struct LobbyRules : LoggedIn {};

// Each expected sum comes from the entries above it, followed by one change at a time, so a wrong
// count points to one rule.
TEST_F(LobbyRules, EventsCountWhenTheyRunAndThePlayerMayEnter) {
  auto event = [](float start, float play) {
    wire::LbEvent made;
    made.time = wire::LbTime{.startDuration = start, .playDuration = play};
    return made;
  };
  wire::LbEvent running = event(0, 60), later = event(30, 60), over = event(0, 0);
  ConfigManager::SortedLbEvents boards{{"a", &running}, {"b", &later}, {"c", &over}};
  auto bets = ConfigManager::BigBets::Empty();
  bets.push_back(wire::BigBetInfo{.time = wire::BigBetTime{.playDuration = 60}});
  bets.push_back(
      wire::BigBetInfo{.time = wire::BigBetTime{.startDuration = 5, .playDuration = 60}});
  wire::SpecialEventConfig specials;
  specials.events["cannon-1"] = wire::SpecialEventData{.endTimeDuration = 60};
  specials.events["cannon-2"] =
      wire::SpecialEventData{.startTimeDuration = 60, .endTimeDuration = 120};
  specials.events["not-mine"] = wire::SpecialEventData{.endTimeDuration = 60};

  // At first three count: board "a", the first bet and one special event. Board "b" starts in 30,
  // board "c" has no play time left, and the second bet starts in 5. An xp equal to the minimum is
  // enough.
  UserData& me = Me();
  me.xp = 100;
  me.bigBetMinXp = me.lbEventMinXp = 100;
  me.tournamentEnabled = false;
  EXPECT_EQ(CountEvents(me, boards, bets, &specials), 3);
  EXPECT_EQ(CountEvents(me, boards, bets, nullptr), 2);
  me.tournamentEnabled = true;
  EXPECT_EQ(CountEvents(me, boards, bets, &specials), 4);
  me.tournStartTimeLeft = 60;
  EXPECT_EQ(CountEvents(me, boards, bets, &specials), 3);
  me.lbEventMinXp = 101;
  EXPECT_EQ(CountEvents(me, boards, bets, &specials), 2);
  me.bigBetMinXp = 101;
  // The bet and the special event fall together: both hang on bigBetMinXp, so one step takes the
  // sum from 2 to 0.
  EXPECT_EQ(CountEvents(me, boards, bets, &specials), 0);
}

TEST_F(LobbyRules, RewardsCountOnceThePlayerHasPlayed) {
  UserData& me = Me();
  me.gameStat.gamesPlayed = 1;
  me.adNum = 4;
  me.cardsCount = 0;
  me.magicRolls.clear();
  me.dailyBonusTime = 60;
  EXPECT_EQ(CountRewards(me), 2);
  me.dailyBonusTime = 0;
  me.cardsCount = 3;
  me.magicRolls = {"fb-1", "fb-2"};
  // The 2 from before stay, and the bonus that is due adds 1, the cards 3 and the rolls 2, which
  // makes 8.
  EXPECT_EQ(CountRewards(me), 8);
  me.gameStat.gamesPlayed = 0;
  EXPECT_EQ(CountRewards(me), 0);
}

TEST_F(LobbyRules, TheFirstDiceIsShownUntilOneWasCollected) {
  UserData& me = Me();
  me.readyBasicDices = {"1"};
  me.isDiceCollectedBefore = me.eligibleForDiceRewardTutorial = false;
  EXPECT_TRUE(IsFirstDiceDue(me, -1));
  EXPECT_TRUE(IsFirstDiceDue(me, 1));
  // With a dice ready, 0 as the second argument is what refuses.
  EXPECT_FALSE(IsFirstDiceDue(me, 0));
  me.readyBasicDices.clear();
  EXPECT_FALSE(IsFirstDiceDue(me, 1));
  me.eligibleForDiceRewardTutorial = true;
  // Eligibility for the tutorial outweighs both the empty list and the 0, but a dice collected
  // before outweighs everything, as the last check shows.
  EXPECT_TRUE(IsFirstDiceDue(me, 0));
  me.isDiceCollectedBefore = true;
  EXPECT_FALSE(IsFirstDiceDue(me, 1));
}

TEST_F(LobbyRules, TheUndoLessonComesAfterSomeGames) {
  UserData& me = Me();
  me.undoNotUsed = true;
  std::string due;
  for (int games = 0; games < 10; ++games) {
    me.gamesPlayedInSession = games;
    if (IsUndoLessonDue(me)) due += std::to_string(games);
  }
  // One digit stands for each game count that is due: 1, 3, 6 and 9. The loop stays below 10 so
  // that the digits can't run together.
  EXPECT_EQ(due, "1369");
  me.undoNotUsed = false;
  // The session still stands at 9 games, which was due a moment ago, so the flag alone makes the
  // difference.
  EXPECT_FALSE(IsUndoLessonDue(me));
}

}  // namespace
}  // namespace game
