/*
 * Turns a pointer angle into a graded hit and its damage, and a total of points into progress on a
 * reward track. CurrentLevel is the base of the track: SpanOf uses it to find the marks around the
 * points, and BarPieceOf scales the filled share between them to the height of a row. Nothing is
 * stored between calls, and the levels must be in ascending order.
 */
#include "rules/special_event.h"

#include <algorithm>
#include <cmath>

namespace rules {
namespace {

constexpr float kStraight = 10, kGreen = 20, kOrange = 50, kRed = 60;

// Within so many degrees of straight up.
bool IsWithin(float angle, float degrees) { return angle <= degrees || angle >= 360 - degrees; }

}  // namespace

Hit HitAt(float angle) {
  // The bands are tested from the narrowest outwards, since each wider one contains those before
  // it. An angle of 350 is within 10 degrees as well.
  if (IsWithin(angle, kStraight)) return {"PERFECT", 1, "isHitStraight"};
  if (IsWithin(angle, kGreen)) {
    return {"GREAT", 0.5f, angle <= kGreen ? "isHitGreenLeft" : "isHitGreenRight"};
  }
  bool isFar = !IsWithin(angle, kOrange);
  // Left angles count up from 0 and right ones down from 360: 55 is a NICE hit on the left, 305
  // one on the right.
  bool isLeft = angle <= (isFar ? kRed : kOrange);
  return {isFar ? "NICE" : "GOOD", isFar ? 0.23f : 0.33f,
          isLeft ? "isHitOrangeLeft" : "isHitOrangeRight"};
}

int DamageOf(float angle, int strength) {
  float damage = HitAt(angle).factor * static_cast<float>(strength);
  // Rounding up gives any positive strength at least 1 damage: 10 at factor 0.23 is 2.3 and
  // becomes 3.
  return static_cast<int>(std::ceil(damage));
}

int CurrentLevel(const Levels& levels, int64_t points) {
  // A level is complete on its exact mark: with levels 100 and 250, 99 points are level 1, 100 are
  // level 2 and 250 give 3.
  auto next = std::ranges::find_if(levels, [=](int64_t needed) { return needed > points; });
  return 1 + static_cast<int>(next - levels.begin());
}

bool IsRewardPending(const Levels& levels, int64_t points, int taken) {
  // The number taken is also the index of the next reward, so its range is checked before the
  // access.
  return taken >= 0 && taken < std::ssize(levels) && points >= levels[taken];
}

float LevelSpan::Filled(int64_t points) const {
  // Keeps the division from zero; a default span has level 0 and counts as empty.
  if (upper <= lower) return level > 0 ? 1 : 0;
  return static_cast<float>(points - lower) / static_cast<float>(upper - lower);
}

LevelSpan SpanOf(const Levels& levels, int64_t points) {
  if (levels.empty()) return {};
  // Capped at the last level, so points beyond the final mark make Filled exceed 1. BarPieceOf
  // returns before that matters.
  int level = std::min(static_cast<int>(std::ssize(levels)), CurrentLevel(levels, points));
  return {level, level == 1 ? 0 : levels[level - 2], levels[level - 1]};
}

BarPiece BarPieceOf(const Levels& levels, int64_t points, int row) {
  if (levels.empty()) return {};
  int current = CurrentLevel(levels, points);
  if (row < current - 1 || current > std::ssize(levels)) return {kFullPiece};
  if (row > current) return {};
  bool isFirst = current == 1;
  // What the way to the next mark takes, and how much of that is in the row before.
  float way = isFirst ? 1.5f * kFullPiece : kFullPiece;
  float before = isFirst ? kFullPiece : kFullPiece / 2;
  // With levels 100 and 200, 120 points give 0.2 * 250 = 50, short of the 125 in the row before:
  // row 1 is 175 high with the tip and row 2 is empty. At 180 points it is 200, so row 1 is full
  // and row 2 gets 75 with the tip.
  float done = way * SpanOf(levels, points).Filled(points);
  if (row == current) return done < before ? BarPiece{} : BarPiece{done - before, true};
  // Only the row just before the current one gets this far, which is row 0 here; at zero points it
  // shows no tip.
  if (isFirst) return {done, done < before && points != 0};
  return done < before ? BarPiece{before + done, points != 0} : BarPiece{kFullPiece};
}

int AmmoPackFor(int64_t missing) { return missing < 1000 ? 0 : missing < 1500 ? 1 : 2; }

}  // namespace rules
