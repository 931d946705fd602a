#pragma once

#include <optional>

#include "table/saved_game.h"

namespace game {

class GameManager;

// How far round the board from the first player the others sit: two sit opposite each other, and
// further players take the seats between them.
inline constexpr int kSeatSteps[] = {0, 2, 1, 3};

// Games that are played on this device alone. The table hears what a server would tell it: who sits
// where, and who begins.
class OfflineGames {
 public:
  explicit OfflineGames(GameManager& games) : games_(games) {}

  // A new game, as soon as the board is there.
  void Prepare() { saved_.reset(); }
  // The saved one. False when there is none that can be played.
  bool Load();
  // The board is there.
  void Begin();
  void SaveGame();
  void AskToRemove(int index);
  void RemoveOfflinePlayer(int index);

 private:
  rules::RoomJoinAck SeatNewPlayers() const;
  void Start();

  GameManager& games_;
  std::optional<SavedGame> saved_;  // to go on with
};

}  // namespace game
