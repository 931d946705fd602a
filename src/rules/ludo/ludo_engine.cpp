/*
 * Drives a Ludo turn on top of the general engine. After a roll, `RollComplete` either lets the
 * seat roll again or offers its moves; after a move, `CheckTurn` makes the same decision and
 * passes the turn on when nothing is left. Moves made here for other devices are kept in
 * `playedMoves_` until the next roll, so that a later message with the same move is not applied
 * twice.
 */
#include "rules/ludo/ludo_engine.h"

#include <algorithm>

#include "rules/game_ai.h"

namespace rules {

void LudoEngine::Initialize() {
  GameEngine::Initialize();
  playedMoves_.clear();
}

void LudoEngine::RollComplete(int index, int numDices, float timeLeft) {
  table_.readQueue = true;
  playedMoves_.clear();
  PlayerData* player = RollingPlayer(index);
  if (!player) return;

  bool offered = player->IsSelf() && OfferUndo(*player, numDices, timeLeft);
  // A seat that still has a roll coming takes it before any token moves.
  if (player->GetState(true) == PlayerState::DiceRoll) return EnableDice(*player);
  // While an undo is open, a forced move is only offered, since playing it would settle the roll.
  bool canMove = CheckMoves(*player, !offered);
  // An open window also holds back the end of a turn without moves; `KeepRoll` ends it later
  // through `CheckTurn`.
  if (offered)
    table_.readQueue = false;
  else if (!canMove)
    SwitchTurn();
}

void LudoEngine::EnableDice(PlayerData& player) {
  if (player.IsSelf()) table_.readQueue = false;
  Board().EnableDiceRoll(player.index);
}

void LudoEngine::TokenClicked(int index, int tokenIndex, int num) {
  PlayerData* player = ActingPlayer(index);
  if (!player) return;
  // Tapping a token accepts the roll, so the roll is reported before the move that uses it.
  CloseUndo(*player, Config().GetNumDices());

  // The moves are worked out anew, and a tap that no longer matches one is dropped.
  ActiveTokens active = GetActiveTokens(*player);
  auto chosen = std::ranges::find(active, tokenIndex, &MovableToken::tokenIndex);
  if (chosen == active.end()) return;
  auto move = std::ranges::find(chosen->moves, num, &Move::num);
  if (move == chosen->moves.end()) return;

  // Every other client plays a forced move by itself.
  PlayerData& mover = GetMover(*player);
  int start = mover.GetToken(tokenIndex)->position;
  bool choice = &mover != player || num == 6 || active.size() > 1 || chosen->moves.size() > 1;
  if (choice && !Config().againstAI) {
    table_.SendTokenMove(
        {.tokenIndex = tokenIndex, .activeIndex = player->index, .num = num, .start = start});
  }
  MoveToken(player->index, tokenIndex, num, start);
}

// A device reports every six and every partner's token that its player taps, also where that was
// the only move.
bool LudoEngine::MoveToken(int index, int tokenIndex, int num, int start) {
  auto isSame = [&](const rules::TokenMove& played) {
    return played.activeIndex == index && played.num == num && played.tokenIndex == tokenIndex &&
           played.start == start;
  };
  // The model already has this move, so only the queue is opened. As `start` is compared too, the
  // same token moving by the same number from another square is a new move.
  if (std::erase_if(playedMoves_, isSame) > 0) {
    table_.readQueue = true;
    return true;
  }
  if (!GameEngine::MoveToken(index, tokenIndex, num, start)) return false;
  if (!Data().GetActivePlayer()->IsSelf()) {
    playedMoves_.push_back(
        {.tokenIndex = tokenIndex, .activeIndex = index, .num = num, .start = start});
  }
  return true;
}

void LudoEngine::CheckTurn(int index) {
  PlayerData* active = Data().GetActivePlayer();
  if (!active) return;
  // Tested before `ActingPlayer`, so a finished seat hands on the turn whichever index is passed.
  if (active->IsGameOver()) {
    Board().EndTurn(index);
    return SwitchTurn();
  }
  PlayerData* player = ActingPlayer(index);
  if (!player) return;
  if (player->GetState(true) == PlayerState::DiceRoll)
    Board().EnableDiceRoll(player->index);
  else if (!CheckMoves(*player, true))
    SwitchTurn();
}

void LudoEngine::Undo(bool undo) {
  table_.readQueue = true;
  PlayerData* player = UndoingPlayer();
  if (!player) return;
  int numDices = Config().GetNumDices();
  if (undo) {
    // Tokens and dice offered for the old roll must not be tapped once it is taken back.
    Board().DeActivateTokens(player->index);
    Board().DeActivateDice(player->index);
    return TakeRollBack(*player, numDices);
  }
  KeepRoll(*player, numDices);
}

void LudoEngine::ReStartTurn(int index) {
  PlayerData* player = Data().GetPlayer(index);
  if (!player) return;
  if (player->GetState(true) == PlayerState::DiceRoll)
    EnableDice(*player);
  else
    CheckMoves(*player, true);
}

}  // namespace rules
