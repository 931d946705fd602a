/*
 * Pins down the arithmetic of special events: quality and damage of a cannon shot, levels of a
 * reward track and the bar drawn for them, and the choice of an ammo pack. The functions take
 * plain values and need no game table, so the tests call them directly, often with numbers on
 * either side of a border.
 */
#include "rules/special_event.h"

#include <gmock/gmock.h>

namespace rules {
namespace {

TEST(Cannon, HitsByTheAngleOfThePointer) {
  struct Case {
    float angle;
    const char* quality;
    const char* animation;
  };
  // Angles run round a circle, so 350 is as far off as 10, on the other side. 10 is still PERFECT
  // and 10.5 no longer. 100 gets the right-hand animation, though 50 and 55 get the left one.
  for (const Case& each :
       {Case{10, "PERFECT", "isHitStraight"}, Case{350, "PERFECT", "isHitStraight"},
        Case{10.5f, "GREAT", "isHitGreenLeft"}, Case{345, "GREAT", "isHitGreenRight"},
        Case{50, "GOOD", "isHitOrangeLeft"}, Case{310, "GOOD", "isHitOrangeRight"},
        Case{55, "NICE", "isHitOrangeLeft"}, Case{305, "NICE", "isHitOrangeRight"},
        Case{100, "NICE", "isHitOrangeRight"}}) {
    EXPECT_EQ(HitAt(each.angle).quality, each.quality) << each.angle;
    EXPECT_EQ(HitAt(each.angle).animation, each.animation) << each.angle;
  }
  auto damages = [](int strength) {
    return std::vector{DamageOf(0, strength), DamageOf(15, strength), DamageOf(40, strength),
                       DamageOf(55, strength)};
  };
  EXPECT_THAT(damages(10), testing::ElementsAre(10, 5, 4, 3));
  EXPECT_THAT(damages(100), testing::ElementsAre(100, 50, 33, 23));
  EXPECT_THAT(damages(300), testing::ElementsAre(300, 150, 100, 69));
}

TEST(RewardTrack, LevelsAreReachedAtTheirPoints) {
  const Levels levels = {100, 250, 250, 1000};
  auto levelAt = [&](int64_t points) { return CurrentLevel(levels, points); };
  EXPECT_EQ(levelAt(0), 1);
  EXPECT_EQ(levelAt(99), 1);
  EXPECT_EQ(levelAt(100), 2);
  // Two levels end at 250, so the result skips 3.
  EXPECT_EQ(levelAt(250), 4);
  EXPECT_EQ(levelAt(1000), 5);
  EXPECT_EQ(CurrentLevel({}, 50), 1);

  EXPECT_TRUE(IsRewardPending(levels, 100, 0));
  EXPECT_FALSE(IsRewardPending(levels, 99, 0));
  EXPECT_FALSE(IsRewardPending(levels, 100, 1));
  EXPECT_FALSE(IsRewardPending(levels, 5000, 4));
  EXPECT_FALSE(IsRewardPending({}, 50, 0));

  EXPECT_FLOAT_EQ(SpanOf(levels, 100).Filled(100), 0);
  // (175 - 100) / (250 - 100) = 0.5: a span counts from the mark before it.
  EXPECT_FLOAT_EQ(SpanOf(levels, 175).Filled(175), 0.5f);
  EXPECT_FLOAT_EQ(SpanOf({0}, 0).Filled(0), 1) << "a level that takes no points";
  EXPECT_EQ(SpanOf({}, 50).level, 0);
  // Stays on the last of the four levels, where CurrentLevel gives 5 at 1000 points already.
  EXPECT_EQ(SpanOf(levels, 5000).level, 4);
}

// The bar grows from row to row without a gap, and ends in one place.
TEST(RewardTrack, TheBarLeadsFromMarkToMark) {
  const Levels levels = {100, 200, 300};
  auto bar = [&](int64_t points) {
    std::vector<float> heights;
    for (int row = 0; row <= 3; ++row) heights.push_back(BarPieceOf(levels, points, row).height);
    return heights;
  };
  using testing::ElementsAre;
  EXPECT_THAT(bar(0), ElementsAre(0, 0, 0, 0));
  // The first level is 375 long and the next ones 250, as a mark lies 125 into its row. So 20
  // points give 0.2 * 375 = 75, and 120 give 375 + 0.2 * 250 = 425, which is 250 in row 0 and 175
  // in row 1.
  EXPECT_THAT(bar(20), ElementsAre(75, 0, 0, 0));
  EXPECT_THAT(bar(80), ElementsAre(300, 50, 0, 0));
  EXPECT_THAT(bar(100), ElementsAre(250, 125, 0, 0));
  EXPECT_THAT(bar(120), ElementsAre(250, 175, 0, 0));
  EXPECT_THAT(bar(180), ElementsAre(250, 250, 75, 0));
  EXPECT_THAT(bar(300), ElementsAre(250, 250, 250, 250));
  // 66 points make a bar of 247.5 and 67 one of 251.25, on either side of the first row's 250.
  for (int64_t points : {1, 20, 66, 67, 99, 100, 120, 150, 199, 299}) {
    int tips = 0;
    for (int row = 0; row <= 3; ++row) tips += BarPieceOf(levels, points, row).hasTip;
    EXPECT_EQ(tips, 1) << points;
  }
  EXPECT_FALSE(BarPieceOf(levels, 0, 0).hasTip);
  EXPECT_EQ(BarPieceOf({}, 10, 0).height, 0);
}

TEST(AmmoSale, OffersWhatIsMissing) {
  EXPECT_EQ(AmmoPackFor(-5), 0);
  EXPECT_EQ(AmmoPackFor(999), 0);
  EXPECT_EQ(AmmoPackFor(1000), 1);
  EXPECT_EQ(AmmoPackFor(1500), 2);
}

}  // namespace
}  // namespace rules
