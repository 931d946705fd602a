#pragma once

#include "rules/game_data.h"

namespace wire {
struct ConvertBot;
struct ConvertHuman;
struct FetchDiceAck;
struct FreeUndoAdWatched;
struct UpdateDice;
}  // namespace wire

namespace game {

class GameManager;

// Players who come, the start of a game, and those messages of a turn that only a server sends.
class TurnMessages {
 public:
  explicit TurnMessages(GameManager& games) : games_(games) {}

  void AddPlayer(const rules::PlayerInfo& player);
  void GameStart(const rules::GameStart& start);
  void FetchDiceAck(const wire::FetchDiceAck& fetched);
  void UpdateDice(const wire::UpdateDice& update);
  void UndoAck(const rules::UndoAck& undo);
  void ConvertBot(const wire::ConvertBot& seat);
  void ConvertHuman(const wire::ConvertHuman& seat);
  void FreeUndoAdWatched(const wire::FreeUndoAdWatched& ad);
  // The player has one free undo less, and is told.
  void UseFreeUndo();

 private:
  void AddToBracket(const rules::PlayerInfo& player);
  void AddToWaitScreen(const rules::PlayerInfo& player);
  // Whether this player plays the game that starts.
  bool StartTournamentRoom(const rules::GameStart& start);
  rules::PlayerData* Seat(const rules::PlayerInfo& player);

  GameManager& games_;
};

}  // namespace game
