#pragma once

#include "foundation/singleton.h"
#include "wire/table/game_enums.h"

namespace game {

struct GameToastParams;

// Starts games and knows how the running one stands.
class GameManager : public Singleton<GameManager> {
 public:
  wire::GameState gameState = wire::GameState::InActive;

  // Whether the running game lets this toast appear now.
  bool CanShowInvite(const GameToastParams& toast) const;
  // Gives up the running game.
  void Reload() { gameState = wire::GameState::InActive; }
  // Goes on with the game that was saved last.
  void LoadOfflineGame();
};

}  // namespace game
