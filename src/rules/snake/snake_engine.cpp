/*
 * Plays a turn of Snakes and Ladders without waiting for the player to pick a token: a finished
 * roll leads to another roll, to an undo offer or straight into Travel. Travel lets snake::Travel
 * compute the whole way for the dice, puts the token on its last square at once and hands the path
 * to the board view. The steps share table_.readQueue, which is closed while the own player's
 * choice or a token's movement is pending.
 */
#include "rules/snake/snake_engine.h"

namespace rules {

SnakeBoardView& SnakeEngine::SnakeBoard() const {
  static SnakeBoardView none;
  return table_.snakeBoard ? *table_.snakeBoard : none;
}

void SnakeEngine::RollComplete(int index, int numDices, float timeLeft) {
  // Opened first, so that the early return below does not leave the message queue closed.
  table_.readQueue = true;
  PlayerData* player = RollingPlayer(index);
  if (!player) return;

  // OfferUndo runs for the own seat only, and before the state is looked at, so an owed roll does
  // not suppress the offer.
  bool offered = player->IsSelf() && OfferUndo(*player, numDices, timeLeft);
  if (player->GetState(true) == PlayerState::DiceRoll) {
    if (player->IsSelf()) table_.readQueue = false;
    SnakeBoard().EnableDiceRoll(index);
  } else if (offered) {
    table_.readQueue = false;
  } else {
    Travel(*player);
  }
}

void SnakeEngine::Travel(PlayerData& player) {
  TokenData* token = player.GetToken(0);
  // CheckTurn calls this again after a movement; the dice are cleared by then, which ends the
  // turn's travelling here.
  if (!token || player.rolledDices.empty()) return;
  snake::Journey journey = snake::Travel(*token, player.rolledDices);
  player.rolledDices.clear();
  // With no usable die there is no movement to wait for, so the queue stays open.
  table_.readQueue = journey.path.empty();
  if (journey.path.empty()) return;

  // The goal count rises only if the goal was reached, since && stops before the increment
  // otherwise.
  if (journey.reachedGoal && ++player.goalCount == 1) {
    player.rank = GetNextRank();
    player.SetState(PlayerState::Completed);
  } else if (journey.reachedGoal) {
    GiveRoll(player);
  }
  // Read before SetPosition overwrites it, as the path does not hold the starting square: from 3
  // with a 2, start is 3 and the path is 4, 5, 13.
  int start = token->position;
  token->SetPosition(journey.path.back(), snake::GoalEnd);
  SnakeBoard().MoveToken(player.index, *token, 0, start, journey.path, journey.snakes,
                         journey.ladders);
}

void SnakeEngine::TokenClicked(int index, int tokenIndex, int num) {
  PlayerData* player = ActingPlayer(index);
  if (!player) return;
  CloseUndo(*player, 1);
  TokenData* token = GetMover(*player).GetToken(tokenIndex);
  if (!token) return;
  if (!Config().againstAI) {
    table_.SendTokenMove({.tokenIndex = tokenIndex,
                          .activeIndex = player->index,
                          .num = num,
                          .start = token->position});
  }
  MoveToken(player->index, tokenIndex, num, token->position);
}

void SnakeEngine::TokenMoved(int index, int /*tokenIndex*/) { CheckTurn(index); }

void SnakeEngine::CheckTurn(int index) {
  PlayerData* player = Data().GetActivePlayer();
  if (!player) return;
  if (player->IsGameOver())
    SnakeBoard().EndTurn(index);
  else if (player->GetState(true) == PlayerState::DiceRoll)
    SnakeBoard().EnableDiceRoll(player->index);
  else
    Travel(*player);
}

bool SnakeEngine::MoveToken(int /*index*/, int /*tokenIndex*/, int /*num*/, int /*start*/) {
  table_.readQueue = false;
  return true;
}

void SnakeEngine::Undo(bool undo) {
  table_.readQueue = true;
  PlayerData* player = UndoingPlayer();
  if (!player) return;
  if (!undo) return KeepRoll(*player, 1);
  SnakeBoard().DeActivateDice(player->index);
  TakeRollBack(*player, 1);
}

void SnakeEngine::ReStartTurn(int index) {
  PlayerData* player = Data().GetPlayer(index);
  if (!player) return;
  // A seat that need not roll goes on with the dice it still holds.
  if (player->GetState(true) != PlayerState::DiceRoll) return Travel(*player);
  if (player->IsSelf()) table_.readQueue = false;
  SnakeBoard().EnableDiceRoll(index);
}

int SnakeEngine::CanMove(const TokenData& token, int num, bool /*hasKilled*/) const {
  return snake::CanMove(token, num);
}

}  // namespace rules
