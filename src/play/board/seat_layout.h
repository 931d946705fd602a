#pragma once

#include "engine/geometry.h"

namespace game {

using namespace engine;

// How a seat is to be arranged. The seat whose turn it is is lit: its dice and its picture are
// large.
struct SeatForm {
  Vec2 size;
  bool lit = false;
  bool mirrored = false;  // the picture is on the right
  bool played = false;    // by the server, for a player who can take it back
  int buttons = 0;        // below the name; the lit seat has none
  int numDices = 1;
  bool operator==(const SeatForm&) const = default;
};

// Where the parts of a seat lie, from its upper left corner, y down.
struct SeatPlaces {
  Rect photo, mark, name, tray, dice[2], holder, pointer, buttons[3], back;
  // Two large dice leave no room for the name but on the picture.
  bool nameOnPhoto = false;
};

SeatPlaces ArrangeSeat(const SeatForm& form);

}  // namespace game
