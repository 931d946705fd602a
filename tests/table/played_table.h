#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/binding.h"
#include "engine/button.h"
#include "rules/make_game.h"
#include "table/table.h"
#include "tests/support/harness.h"

namespace tests {

// A table without a server on the real views: the device deals the dice and passes the turn on.
class PlayedTable : public game::Table {
 public:
  std::optional<rules::GameEnd> result;

  // Where timers of the table run; the scene gives it.
  engine::Component* clock = nullptr;

  void Create(rules::GameConfiguration game) {
    gameConfiguration = std::make_shared<rules::GameConfiguration>(std::move(game));
    gameEngine = rules::MakeGameEngine(*this);
    gameAI = rules::MakeGameAI(*this);
    gameData = std::make_unique<rules::GameData>(*this);
  }

  // The seats in use with one player each, and the first turn.
  void Start(rules::PlayerType first, rules::PlayerType others) {
    constexpr int kSeats[] = {0, 2, 1, 3};
    constexpr const char* kNames[] = {"Amina", "Rahim", "Sofia", "Leo"};
    constexpr const char* kFaces[] = {"avatar_3", "avatar_7", "avatar_11", "avatar_17"};
    rules::RoomJoinAck join;
    join.gameMode = gameConfiguration->gameMode;
    join.gameType = gameConfiguration->gameType;
    join.roomType = gameConfiguration->roomType;
    join.teamUp = gameConfiguration->teamup;
    int players = gameConfiguration->PlayerCount();
    for (int i = 0; i < players; ++i) {
      int seat = kSeats[i];
      rules::PlayerInfo player;
      player.index = seat;
      player.id = std::to_string(seat);
      player.name = kNames[seat];
      player.avatarId = kFaces[seat];
      player.playerType = i == 0 ? first : others;
      for (int id = 0; id < 4; ++id) player.tokens.push_back(rules::TokenInfo{.id = id});
      join.players.push_back(std::move(player));
    }
    RoomJoinAck(join);
    rules::GameStart start;
    start.gameState = rules::GameState::Active;
    start.playerCount = players;
    start.turnTime = 15;
    start.dices = {RollDie(), RollDie()};
    GameStart(start);
  }

  // Snakes and Ladders leaves the order of turns to a server; this is all that it takes. False
  // where the device does it.
  bool ServeTurn() {
    if (gameConfiguration->gameType != rules::GameType::SnakeAndLadder || !readQueue) return false;
    int next = rules::NextSeat(*gameData, gameData->activeIndex);
    if (next == -1) {
      GameEnd(rules::MakeGameEnd(*gameData));
    } else {
      TurnSwitch({.activeIndex = next, .dices = rules::DrawDices(*this)});
    }
    return true;
  }

  void BoardLoaded(rules::GameBoardView& board) override { gameBoard = &board; }
  void BoardLoaded(rules::SnakeBoardView& board) override { snakeBoard = &board; }

  void RoomJoinAck(const rules::RoomJoinAck& ack) override {
    gameState = rules::GameState::Matching;
    gameData->Init(ack, gameEngine->GetGoalEnd());
    Board().Initialize();
  }
  void AddPlayer(const rules::PlayerInfo&) override {}
  void GameStart(const rules::GameStart& start) override {
    gameData->StartGame(start);
    gameState = start.gameState;
    gameEngine->Initialize();
    Board().Initialize();
    Board().StartGame(gameData->activeIndex);
  }
  void GameEnd(const rules::GameEnd& end) override {
    gameState = rules::GameState::Over;
    result = end;
  }
  void RunAfterTime(float seconds, std::function<void()> action) override {
    clock->After(seconds, std::move(action));
  }
};

class PlayedScene : public game::TableScene {
 public:
  PlayedTable table;
  PlayedScene() { table.clock = this; }
  game::Table& GetTable() override { return table; }
};

// Taps whatever the player could tap now: a choice of dice, a pawn or the dice. False when there is
// nothing.
inline bool TapSomething(Harness& game, engine::Object& scene) {
  std::vector<engine::Button*> buttons;
  scene.CollectInChildren(buttons);
  for (std::string_view wanted : {"choice", "tokenButton", "diceButton"}) {
    for (engine::Button* button : buttons) {
      engine::Object& object = button->Owner();
      if (object.name != wanted || !object.IsActive() || !button->IsEnabled()) continue;
      game.TapAt(object.ToWorld() * object.LocalRect().Centre());
      return true;
    }
  }
  return false;
}

}  // namespace tests
