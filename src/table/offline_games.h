#pragma once

#include <optional>

#include "table/saved_game.h"

namespace game {

class GameManager;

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
  void RemovePlayer(int index);

 private:
  rules::RoomJoinAck SeatNewPlayers() const;
  int GetNextIndex(int playerLeft) const;
  void Start();

  GameManager& games_;
  std::optional<SavedGame> saved_;  // to go on with
};

}  // namespace game
