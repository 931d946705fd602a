#pragma once

#include <functional>

#include "foundation/singleton.h"
#include "table/table.h"

namespace game {

// The table of a player's first game: one scripted turn against a bot that never moves. It has no
// server, no undo and no end.
class TutorialManager : public Singleton<TutorialManager>, public Table {
 public:
  // An empty table; the scene asks for it before its board is there.
  void PrepareGame();

  void BoardLoaded(rules::GameBoardView& board) override;
  void BoardLoaded(rules::SnakeBoardView&) override {}
  // Leaves for the lobby.
  void GameQuit() override;

  void RoomJoinAck(const rules::RoomJoinAck& answer) override;
  void AddPlayer(const rules::PlayerInfo&) override {}
  void GameStart(const rules::GameStart& start) override;
  // The bot has its turn, and leaves it at that.
  void TurnSwitch(const rules::TurnSwitch& turn) override { gameData->SwitchTurn(turn); }
  void GameEnd(const rules::GameEnd&) override {}
  bool IsUndoWanted() override { return false; }

 protected:
  void RunAfterTime(float seconds, std::function<void()> action) override {
    After(seconds, std::move(action));
  }
};

}  // namespace game
