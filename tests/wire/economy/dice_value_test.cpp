/*
 * Checks that six dice-face counts and a collected flag share one 64-bit integer without
 * disturbing each other. The first test builds the integer by hand and reads it through the
 * accessors; the second goes the other way, changing counts through Add and reading them back.
 * Both use the Copies helper, which turns faces 1 to 6 into array slots 0 to 5.
 */
#include "wire/economy/dice_value.h"

#include <gtest/gtest.h>

#include <array>
#include <climits>

namespace wire {
namespace {

// Bit 60 sits just above six ten-bit counts, so kCollected - 1 sets all sixty count bits and gives
// 1023 for each face.
constexpr int64_t kCollected = int64_t(1) << 60;

std::array<int, 6> Copies(DiceValue dice) {
  std::array<int, 6> copies;
  for (int face = 1; face <= 6; ++face) copies[face - 1] = dice.Copies(face);
  return copies;
}

TEST(DiceValue, ReadsFacesFromTheTopDown) {
  struct Case {
    int64_t packed;
    std::array<int, 6> copies;
    int facesFound, sets;
    bool complete, collected;
  };
  // Face 1 is in bits 50 to 59 and face 6 in bits 0 to 9. The smallest count here is 1, which
  // makes one set.
  const int64_t full = 1LL << 50 | 2LL << 40 | 1LL << 30 | 1LL << 20 | 3LL << 10 | 1;
  for (const Case& c : std::initializer_list<Case>{
           {0, {}, 0, 0, false, false},
           {1LL << 50, {1, 0, 0, 0, 0, 0}, 1, 0, false, false},
           {kCollected, {}, 0, 0, false, true},
           {full, {1, 2, 1, 1, 3, 1}, 6, 1, true, false},
           {full | kCollected, {1, 2, 1, 1, 3, 1}, 6, 1, true, true},
           {kCollected - 1, {1023, 1023, 1023, 1023, 1023, 1023}, 6, 1023, true, false}}) {
    DiceValue dice(c.packed);
    EXPECT_EQ(Copies(dice), c.copies);
    EXPECT_EQ(dice.FacesFound(), c.facesFound);
    EXPECT_EQ(dice.Sets(), c.sets);
    EXPECT_EQ(dice.IsComplete(), c.complete);
    EXPECT_EQ(dice.IsCollected(), c.collected);
    EXPECT_EQ(dice.IsReadyToCollect(), c.complete && !c.collected);
    EXPECT_EQ(dice.Packed(), c.packed);
  }
}

TEST(DiceValue, ChangesOneFaceWithinItsRoom) {
  struct Case {
    int face, copies, before, after;
  };
  for (const Case& c : std::initializer_list<Case>{{3, 5, 10, 15},
                                                   {1, 5, 1020, 1023},
                                                   {6, INT_MAX, 1, 1023},
                                                   {2, -1, 1, 0},
                                                   {2, -1, 0, 0},
                                                   {5, INT_MIN, 7, 0}}) {
    DiceValue dice(kCollected);
    // Every face starts at the same count, so a carry or borrow into a neighbouring face would
    // show in the comparison below.
    for (int face = 1; face <= 6; ++face) dice.Add(face, c.before);
    dice.Add(c.face, c.copies);
    std::array<int, 6> expected;
    expected.fill(c.before);
    expected[c.face - 1] = c.after;
    EXPECT_EQ(Copies(dice), expected);
    EXPECT_TRUE(dice.IsCollected());
  }
  // Faces outside 1 to 6 must change nothing and read as zero; the 5 is five copies of face 6.
  for (int face : {0, 7, -3, INT_MAX, INT_MIN}) {
    DiceValue dice(5);
    dice.Add(face, 1);
    EXPECT_EQ(dice.Packed(), 5) << face;
    EXPECT_EQ(dice.Copies(face), 0) << face;
  }
}

}  // namespace
}  // namespace wire
