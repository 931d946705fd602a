#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string_view>

#include "foundation/singleton.h"
#include "rules/game_configuration.h"
#include "wire/table/game_enums.h"

namespace rules {
class GameData;
}

namespace game {

struct GameToastParams;

// Starts games and knows how the running one stands.
class GameManager : public Singleton<GameManager> {
 public:
  wire::GameState gameState = wire::GameState::InActive;
  // None until a game was started.
  std::optional<rules::GameConfiguration> gameConfiguration;
  std::shared_ptr<rules::GameData> gameData;  // the running table
  bool isInvited = false;                     // an invite ends the running game

  void Init(const rules::GameConfiguration& configuration) { gameConfiguration = configuration; }
  // Asks the player whether to leave, and does this once the game is left.
  void GameQuit(std::function<void()> afterwards) { gameQuitCallback_ = std::move(afterwards); }
  // Whether this version of the application can take part in such a game.
  bool CanJoin(wire::GameType gameType, wire::GameMode gameMode, wire::RoomType roomType) const;
  // One message of the router "ga": its number, its payload code and its whole text.
  void OnMessage(int /*sequence*/, std::string_view /*code*/, std::string_view /*data*/) {}

  // Whether the running game lets this toast appear now.
  bool CanShowInvite(const GameToastParams& toast) const;
  // Gives up the running game.
  void Reload() { gameState = wire::GameState::InActive; }
  // Goes on with the game that was saved last.
  void LoadOfflineGame();

 private:
  std::function<void()> gameQuitCallback_;
};

}  // namespace game
