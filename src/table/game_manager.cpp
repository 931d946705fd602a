#include "table/game_manager.h"

namespace game {

bool GameManager::CanShowInvite(const GameToastParams&) const {
  return gameState == wire::GameState::InActive;
}

void GameManager::LoadOfflineGame() { World::Current()->LoadScene("GameScene"); }

}  // namespace game
