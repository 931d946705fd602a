/*
 * Arranges seats of several widths, heights, dice counts and button counts and checks that their
 * parts keep apart. The test builds each form, tries it plain and then mirrored, and a helper
 * collects the rectangles from ArrangeSeat and compares them pair by pair.
 */
#include "play/board/seat_layout.h"

#include <gtest/gtest.h>

namespace {

using game::ArrangeSeat;
using game::Rect;
using game::SeatForm;
using game::SeatPlaces;

// Edges that merely touch do not overlap, since the comparisons are strict: 0 to 10 and 10 to 20
// are apart.
bool Overlap(const Rect& a, const Rect& b) {
  return a.min.x < b.Max().x && b.min.x < a.Max().x && a.min.y < b.Max().y && b.min.y < a.Max().y;
}

void ExpectApart(const SeatForm& form) {
  SeatPlaces places = ArrangeSeat(form);
  std::vector<Rect> parts{places.photo};
  for (int i = 0; i < form.numDices; ++i) parts.push_back(places.dice[i]);
  for (int i = 0; i < form.buttons; ++i) parts.push_back(places.buttons[i]);
  // A name on the photo would fail the comparison with it, so it is left out.
  if (!places.nameOnPhoto) parts.push_back(places.name);
  for (size_t i = 0; i < parts.size(); ++i) {
    EXPECT_GE(parts[i].min.x, 0);
    EXPECT_LE(parts[i].Max().x, form.size.x);
    EXPECT_GT(parts[i].size.x, 20);
    for (size_t j = 0; j < i; ++j) EXPECT_FALSE(Overlap(parts[i], parts[j])) << i << " and " << j;
  }
}

// In every width that a row gives its seats, on short and long screens.
TEST(SeatLayout, PartsDoNotCoverEachOther) {
  constexpr struct {
    float width;
    bool lit;
  } kSeats[] = {{326, false}, {383, false}, {470, false}, {428, true}, {494, true}};
  for (auto [width, lit] : kSeats) {
    for (float height : {116.f, 156.f}) {
      for (int dices : {1, 2}) {
        for (int buttons : {0, 2, 3}) {
          SCOPED_TRACE(testing::Message() << width << "x" << height << ", " << dices << " dice, "
                                          << buttons << " buttons");
          // Lit seats are 14 higher and get no buttons, so the three button counts repeat one form
          // for them.
          SeatForm form{.size = {width, height + (lit ? 14.f : 0.f)},
                        .lit = lit,
                        .buttons = lit ? 0 : buttons,
                        .numDices = dices};
          ExpectApart(form);
          form.mirrored = true;
          ExpectApart(form);
        }
      }
    }
  }
}

}  // namespace
