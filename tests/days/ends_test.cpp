#include <gtest/gtest.h>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "net/network.h"
#include "server/season.h"
#include "table/game_manager.h"
#include "tests/days/busy_life.h"

// A week, an event or a day ends just while the player asks for something, pays or plays, and the
// line may break as well. Afterwards both sides must agree on what they own.
//
// ROUNDS=8 SEED=2 build/days_test --gtest_filter='Ends.*' goes on for longer.
namespace game {
namespace {

// Each tells how many seconds are left.
struct End {
  const char* name;
  double (*left)(BusyLife& life);
};
template <int kLength, int kShift = 0>
double OfSeason(BusyLife& life) {
  return server::SeasonAt(life.clock, kLength * kHour, kShift * kHour).SecondsLeft();
}
template <auto Time>
double OfPause(BusyLife& life) {
  return double(life.clock.SecondsUntil(life.Account().*Time));
}
constexpr End kEnds[] = {
    {"the leagues' week", OfSeason<7 * 24>},
    {"a special event", OfSeason<96>},
    {"the wait for a special event", OfSeason<96, 4>},
    {"the tournaments' day", OfSeason<24>},
    {"the tournaments' pause", OfSeason<24, 1>},
    {"a big bet", OfSeason<3, 2>},
    {"the quests' day", OfPause<&server::Player::questsUntil>},
    {"the films' day", OfPause<&server::Player::adsUntil>},
    {"the wait for a chest", OfPause<&server::Player::bonusTime>},
    {"a leaderboard event",
     [](BusyLife& life) { return double(life.Account().EventSecondsLeft(life.clock)); }},
};

class Ends : public testing::Test, public BusyLife {
 protected:
  Ends() { Begin(); }

  // Tries each of them, so many seconds before.
  void ForEach(int atMost, const std::function<void()>& act) {
    for (int round = 0; round < Given("ROUNDS", 1); ++round) {
      for (const End& end : kEnds) {
        told = end.name;
        if (!GoTo(end, 0.2 * double(Any(size_t(5 * atMost))))) continue;
        act();
        SCOPED_TRACE(told);
        delay = 0.03;
        Pass(8);
        Leave();
        Pass(3);
        EXPECT_EQ(WrongBelongings(), "");
        if (HasFailure()) return;
      }
    }
  }
  // The next news are the last that the server knows to have come.
  void LoseLine() {
    told += ", the line dies";
    diesAtNews = true;
    Pass(5);
    diesAtNews = false;
    Sleep(1);
    Pass(3);
  }

 private:
  // False when it is over by then.
  bool GoTo(const End& end, double before) {
    constexpr double kArrival = 40;
    Enrich();
    Account().bonusTime = clock.UnixSeconds() + 1'000;
    const auto events = The<ConfigManager>().GetSortedLbEvent();
    if (!events.empty()) Network::Send("us", "LJ", wire::Text(events.front().first));
    Pass(1);
    double left = end.left(*this);
    if (left < before + kArrival) return false;
    Sleep(left - before - kArrival + 10);
    Pass(5);
    GoHome();
    left = end.left(*this);
    if (left > before + kArrival) return false;
    Pass(left - before);
    return true;
  }
};

TEST_F(Ends, CostNothingWhoAsksForSomething) {
  ForEach(4, [&] {
    delay = 0.5 + 0.1 * double(Any(20));
    if (Any(2) == 0) screens[Any(screens.size())].open();
    for (size_t i = 1 + Any(4); i > 0 && IsInLobby(); --i) {
      AskAny();
      Pass(0.3);
    }
    Any(3) == 0 ? LoseLine() : Pass(5);
  });
}

TEST_F(Ends, CostNothingWhoPlays) {
  ForEach(120, [&] {
    bool isOfEvent = CurrentUser().lbEventInfo && Any(2) == 0;
    if (isOfEvent) told += ", a game of the event";
    The<GameManager>().Init(isOfEvent ? GameOfEvent() : GameFor(wire::GameMode::OneVsOne));
    Pass(1);
    bool isOver = isOfEvent && Account().EventSecondsLeft(clock) <= 0;
    bool isTold = isOver && phone->Shows("This event is over.");
    isTold ? phone->Tap("greenBtn") : FinishGame(Any(2) == 0);
    if (Any(2) == 0) LoseLine();
  });
}

}  // namespace
}  // namespace game
