/*
 * Asks for the rivals of a league twice and expects the same list, then finds each of them again
 * by nothing but the id. Their scores are followed through a season whose time the test sets
 * itself, and the seasons through a clock moved by hand.
 */
#include "server/rivals.h"

#include <gmock/gmock.h>

#include <set>

#include "engine/files.h"
#include "engine/resources.h"
#include "engine/settings.h"
#include "tests/server/hand_clock.h"

namespace server {
namespace {

constexpr double kWeek = 7 * 24 * 3600;

TEST(Rivals, AreTheSameAgainAndKnownByTheirId) {
  std::set<wire::Text> ids;
  auto again = RivalsOf("league 1", 50);
  for (const Rival& rival : RivalsOf("league 1", 50)) {
    // The ids gathered so far serve as the index, which works as long as no id comes twice.
    EXPECT_EQ(rival.name, again[ids.size()].name);
    EXPECT_GT(rival.xp, 0);
    EXPECT_LE(rival.gamesWon, rival.gamesPlayed);
    std::string portrait = "sprites/avatars/" + std::string(rival.avatarId) + ".svg";
    EXPECT_TRUE(engine::files::Read(engine::resources::Folder() + portrait)) << portrait;
    ids.insert(rival.userId);
    auto found = FindRival(rival.userId);
    ASSERT_TRUE(found) << rival.userId;
    EXPECT_EQ(found->seed, rival.seed);
  }
  EXPECT_EQ(ids.size(), 50u);
  EXPECT_FALSE(ids.contains(RivalsOf("league 2", 1)[0].userId));
  for (const char* other : {"", "1", "PAWN1234", "R", "RZZZZZZZ", "R222222!"}) {
    EXPECT_FALSE(FindRival(other)) << other;
  }
}

TEST(Rivals, WinMoreAndMoreUntilTheSeasonEnds) {
  tests::HandClock clock;
  Season season = SeasonAt(clock, kWeek);
  Season next = season;
  ++next.number;
  int64_t best = 0;
  for (const Rival& rival : RivalsOf("a", 50)) {
    int64_t score = 0;
    // At 2.0 the season is long over; the score may not fall then, nor pass the limit of 10,000.
    for (double part : {0.0, 0.3, 0.6, 0.9, 1.0, 2.0}) {
      season.now = season.start + part * season.length;
      int64_t now = rival.Score(season, 10'000);
      if (part == 0) {
        EXPECT_EQ(now, 0);
      }
      EXPECT_GE(now, score);
      score = now;
    }
    EXPECT_GT(score, 0);
    // Only the number of this season differs, and that alone must change the result.
    next.now = next.End();
    EXPECT_NE(rival.Score(next, 10'000), score);
    best = std::max(best, score);
  }
  EXPECT_GT(best, 8'000);
  EXPECT_LE(best, 10'000);
}

TEST(Seasons, FollowEachOtherAtAnySpeed) {
  for (const char* speed : {"1", "5000", "none"}) {
    engine::settings::Set("competition_speed", speed);
    tests::HandClock clock;
    Season first = SeasonAt(clock, kWeek, 3600);
    // A week has 604,800 seconds, and 5,000 times faster that is 120.96. A speed that is no number
    // leaves the week as it is.
    EXPECT_NEAR(first.length, std::string(speed) == "5000" ? 121 : kWeek, 1);
    EXPECT_GE(first.Progress(), 0);
    EXPECT_GT(first.SecondsLeft(), 0);
    // The hundredth of a second keeps rounding from leaving the clock just before the end.
    clock.Pass(first.SecondsLeft() + 0.01);
    Season second = SeasonAt(clock, kWeek, 3600);
    EXPECT_EQ(second.number, first.number + 1);
    EXPECT_NEAR(second.start, first.End(), 0.001);
  }
  // The setting outlives the test, so later ones would otherwise run with the last speed.
  engine::settings::Set("competition_speed", "");
}

}  // namespace
}  // namespace server
