#include "table/game_manager.h"

namespace game {

void GameManager::Init(const rules::GameConfiguration& configuration) {
  gameConfiguration = std::make_shared<rules::GameConfiguration>(configuration);
}

void GameManager::GameQuit(std::function<void()> callback) {
  gameQuitCallback_ = std::move(callback);
}

bool GameManager::CanShowInvite(const GameToastParams&) const {
  return gameState == wire::GameState::InActive;
}

bool GameManager::CanJoin(wire::GameType gameType, wire::GameMode gameMode,
                          wire::RoomType roomType) const {
  using wire::RoomType;
  if (gameMode != wire::GameMode::Private && gameMode != wire::GameMode::Teamup) return false;
  bool isSimple = roomType == RoomType::Classic || roomType == RoomType::Quick;
  if (gameType == wire::GameType::Vesko) return isSimple;
  if (gameType != wire::GameType::Ludo) return true;
  return isSimple || roomType == RoomType::Master || roomType == RoomType::Arrow ||
         roomType == RoomType::QuickArrow;
}

void GameManager::LoadOfflineGame() { World::Current()->LoadScene("GameScene"); }

}  // namespace game
