/*
 * Works out where the parts of a seat go, from nothing but its SeatForm. ArrangeSeat places photo
 * and mark first, then leaves the rest to PlaceLit or PlaceUnlit, which fill the room to the right
 * of the photo. Both count from the upper left corner with y down and know just the unmirrored
 * seat. A mirrored one is turned over at the very end.
 */
#include "play/board/seat_layout.h"

#include <algorithm>

namespace game {
namespace {

constexpr float kMark = 48;
constexpr float kBack = 80;  // the height of the way back into the game
// Beside the lit seat there is less room.
constexpr float kNarrow = 350;

// In a width of 400, an area from 4 to 104 moves to 296 to 396.
void Mirror(Rect& area, float width) { area.min.x = width - area.min.x - area.size.x; }

// Of these many equal things in a row, in the middle of the room.
void PlaceRow(Rect* things, int count, const Rect& room, float largest, float gap) {
  // The tightest of three limits decides. Two dice in a room of 212 by 122 with a gap of 8 could
  // be 104 by the cap and 122 by the height, but the width leaves 102. The count must be at least
  // 1.
  float size =
      std::min({largest, room.size.y, (room.size.x - gap * float(count - 1)) / float(count)});
  float left = room.Centre().x - (size * float(count) + gap * float(count - 1)) / 2;
  for (int i = 0; i < count; ++i) {
    things[i] = {{left + float(i) * (size + gap), room.Centre().y - size / 2}, {size, size}};
  }
}

void PlaceLit(SeatPlaces& places, const SeatForm& form, float left) {
  auto [width, height] = form.size;
  bool tall = height > 150;
  if (form.numDices == 1) {
    // A seat 120 high gets a die of 122, slightly higher than itself; a tall one of 200 gets 168.
    float die = height + (tall ? -32 : 2);
    places.dice[0] = {{width - die - 12, (height - die) / 2 - 4}, {die, die}};
  } else {
    // Smaller when the way back needs room.
    float dice = form.played ? 138 : 212;
    // With 138 for the pair a die is at most 65 wide, with 212 at most 102.
    PlaceRow(places.dice, 2, {{width - 12 - dice, 0}, {dice, height - 8}}, 104, 8);
    places.nameOnPhoto = true;
    places.name = {{places.photo.Centre().x - 52, height - 40}, {104, 36}};
    // The name now covers the lower edge of the photo, so the mark moves to the top.
    places.mark.min.y = places.photo.min.y + 4;
  }
  Vec2 first = places.dice[0].min;
  places.tray = {first, places.dice[form.numDices - 1].Max() - first};
  Rect room{{left, 8}, {places.dice[0].min.x - 8 - left, height - 20}};
  places.holder = room;
  // The name shares its room with the held dice; the seat shows one or the other.
  if (form.numDices == 1) places.name = {room.min, {room.size.x, room.size.y * 0.42f}};
  float pointer = std::min(66.f, room.size.x);
  places.pointer = {{room.Centre().x - pointer / 2, room.Max().y - pointer + 4},
                    {pointer, pointer}};
  if (form.numDices == 2) places.pointer.min.y = room.Centre().y - pointer / 2;
  places.back = {{left, room.Centre().y - kBack / 2}, {room.size.x, kBack}};
}

void PlaceUnlit(SeatPlaces& places, const SeatForm& form, float left) {
  auto [width, height] = form.size;
  bool tall = height > 150;
  // A name above all the rest may run over the tray as well, otherwise it ends before it.
  bool wideName = tall || form.numDices == 2;  // above all the rest
  float trayHeight = form.numDices == 2 ? 62 : tall ? 86 : width < kNarrow ? 80 : 92;
  // For two dice the tray takes 32 percent of the width up to 122: 112 on a seat of 350.
  float trayWidth = form.numDices == 2 ? std::min(122.f, width * 0.32f) : trayHeight;
  float bottom = height - (wideName ? 14 : 16);
  places.tray = {{width - trayWidth - 11, bottom - trayHeight}, {trayWidth, trayHeight}};
  Rect inside{places.tray.min + Vec2{6, 6}, places.tray.size - Vec2{12, 12}};
  PlaceRow(places.dice, form.numDices, inside, 80, 6);
  float middle = places.tray.min.x - 4 - left;
  float nameHeight = tall ? 44 : 40;
  places.back = {{left + 4, (height - kBack) / 2 - 3}, {width - left - 18, kBack}};
  places.name = {{left, tall ? 8.f : 3.f}, {wideName ? width - 14 - left : middle, nameHeight}};
  Rect row{{left, places.name.Max().y}, {middle, bottom - places.name.Max().y}};
  if (form.buttons) {
    // The buttons get what is left between the name and the bottom of the tray.
    PlaceRow(places.buttons, form.buttons, row, 60, 6);
  } else if (form.numDices == 1) {
    // Beside the mark.
    places.name = {{left + 8, 0}, {middle - 12, height - 8}};
  }
}

}  // namespace

SeatPlaces ArrangeSeat(const SeatForm& form) {
  SeatPlaces places;
  auto [width, height] = form.size;
  bool tall = height > 150;
  // The photo is square, so the smaller limit counts. An unlit seat of 300 by 120 allows 110 by
  // its height but 90 by its width, and gets 90.
  float photo = std::min(height + (form.lit ? (tall ? -32 : 12)
                                   : tall   ? -14
                                            : -10),
                         width * (form.lit || tall ? 0.37f : 0.3f));
  places.photo = {{4, (height - photo) / 2 - 4}, {photo, photo}};
  places.mark = {{4 + photo - 40, std::min(places.photo.Max().y - 45, height - 54)},
                 {kMark, kMark}};
  float left = 4 + photo + 4;
  (form.lit ? PlaceLit : PlaceUnlit)(places, form, left);
  if (form.mirrored) {
    // A new area in SeatPlaces has to be listed here too, or it stays on the wrong side of a
    // mirrored seat.
    for (Rect* area : {&places.photo, &places.mark, &places.name, &places.tray, &places.dice[0],
                       &places.dice[1], &places.holder, &places.pointer, &places.buttons[0],
                       &places.buttons[1], &places.buttons[2], &places.back}) {
      Mirror(*area, width);
    }
  }
  return places;
}

}  // namespace game
