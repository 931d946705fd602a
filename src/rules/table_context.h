#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "rules/board_view.h"
#include "rules/game_configuration.h"

namespace rules {

class GameAI;
class GameData;
class GameEngine;

// The person at this device, as the bot's tables show them.
struct LocalUser {
  std::string id, name, avatarId;
  int64_t gold = 0, gems = 0;
};

// The running table as the rules see it: its parts, and all they need from outside. The table
// manager is one; tests have another.
class TableContext {
 public:
  TableContext();
  virtual ~TableContext();

  std::shared_ptr<GameConfiguration> gameConfiguration;
  std::unique_ptr<GameData> gameData;
  std::unique_ptr<GameEngine> gameEngine;
  std::unique_ptr<GameAI> gameAI;        // only where the device plays seats itself
  GameBoardView* gameBoard = nullptr;    // Ludo and Vesko
  SnakeBoardView* snakeBoard = nullptr;  // Snakes and Ladders
  GameState gameState = GameState::InActive;
  TournamentState tournamentState = TournamentState::None;
  bool readQueue = true;  // whether the next queued message may be handled
  int gameSerial = 0;     // changes with every engine made or dropped
  int turnSerial = 0;     // changes with every turn

  // The board of the running game; one that shows nothing where there is none.
  BoardView& Board() const;
  bool HasBoard() const { return gameBoard || snakeBoard; }

  // Time and chance.
  virtual void RunAfterTime(float seconds, std::function<void()> action) = 0;
  // Uniform, both ends included.
  virtual int Random(int low, int high) = 0;
  virtual float RandomSeconds(float low, float high) = 0;
  int RollDie() { return Random(1, 6); }

  // Settings and the player.
  virtual bool IsUndoWanted() = 0;  // the player's "undo-active" switch
  virtual LocalUser GetLocalUser() = 0;
  virtual std::string GetText(std::string_view tag) = 0;

  // To the player and to services.
  virtual void ShowFloatMessage(std::string_view tag) = 0;
  virtual void LogEvent(std::string_view name) = 0;
  virtual void FetchGameChat(const std::string& channelCode) = 0;

  // To the server; nothing is sent in games without one.
  virtual void SendDiceRoll(const rules::DiceRoll& roll) = 0;
  virtual void SendFetchDice(const FetchDice& fetch) = 0;
  virtual void SendTokenMove(const rules::TokenMove& move) = 0;
  virtual void SendUndo(const DiceUndo& undo) = 0;
  // This copy of the table is out of step: rebuild it from the server's. Nothing without a server.
  virtual void Reconnect() = 0;

  // The handlers of server messages, fed by the device itself where no server plays.
  virtual void RoomJoinAck(const rules::RoomJoinAck& joinAck) = 0;
  virtual void AddPlayer(const PlayerInfo& player) = 0;
  virtual void GameStart(const rules::GameStart& start) = 0;
  virtual void TurnSwitch(const rules::TurnSwitch& turn) = 0;
  virtual void DiceRoll(const rules::DiceRoll& roll) = 0;
  virtual void ExtraDiceRoll(const rules::ExtraDiceRoll& roll) = 0;
  virtual void TokenMove(const rules::TokenMove& move) = 0;
  virtual void GameEnd(const rules::GameEnd& end) = 0;

  // A delayed step of this game: dropped once the table was left or plays another one.
  template <class Action>
  void RunInGame(float seconds, Action action) {
    RunAfterTime(seconds, [this, game = gameSerial, action = std::move(action)] {
      if (game == gameSerial && IsRunning()) action();
    });
  }
  // A delayed step of this turn: dropped as well once the turn has passed on.
  template <class Action>
  void RunInTurn(float seconds, Action action) {
    RunAfterTime(seconds, [this, game = gameSerial, turn = turnSerial, action = std::move(action)] {
      if (game == gameSerial && turn == turnSerial && IsRunning()) action();
    });
  }

 private:
  bool IsRunning() const {
    return gameState != GameState::InActive && gameState != GameState::Over;
  }
};

}  // namespace rules
