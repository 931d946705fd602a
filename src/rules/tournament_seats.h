#pragma once

namespace rules {

// A place in a tournament: rooms 0 to 3 are the qualifiers, room 4 is the final.
struct TournamentPlace {
  int room = 0;
  int seat = 0;
};

// Two players sit opposite each other in each qualifier, four in the final. Unknown numbers give
// the first place.
constexpr TournamentPlace GetRoomAndPlayerIndex(int index) {
  if (index >= 0 && index < 8) return {index / 2, index % 2 * 2};
  if (index >= 8 && index < 12) return {4, index - 8};
  return {};
}

// The other way round. The second player of a qualifier has any seat but the first; -1 for an
// unknown room.
constexpr int GetIndex(int room, int seat) {
  if (room >= 0 && room < 4) return 2 * room + (seat != 0);
  return room != 4 ? -1 : seat >= 1 && seat <= 3 ? 8 + seat : 8;
}

}  // namespace rules
