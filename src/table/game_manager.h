#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "foundation/singleton.h"
#include "table/table.h"

namespace game {

struct GameToastParams;

// Starts games and plays the running one with the server, or without.
class GameManager : public Singleton<GameManager>, public Table {
 public:
  bool isInvited = false;  // an invite ends the running game

  void Init(const rules::GameConfiguration& configuration);
  void GameQuit(std::function<void()> callback = {}) override;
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

  void BoardLoaded(rules::GameBoardView& board) override { gameBoard = &board; }
  void BoardLoaded(rules::SnakeBoardView& board) override { snakeBoard = &board; }

 protected:
  void RunAfterTime(float seconds, std::function<void()> action) override {
    After(seconds, std::move(action));
  }
  void RoomJoinAck(const rules::RoomJoinAck&) override {}
  void AddPlayer(const rules::PlayerInfo&) override {}
  void GameStart(const rules::GameStart&) override {}
  void GameEnd(const rules::GameEnd&) override {}

 private:
  std::function<void()> gameQuitCallback_;
};

}  // namespace game
