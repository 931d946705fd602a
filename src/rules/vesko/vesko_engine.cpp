/*
 * Runs a turn of two dice as a loop around GoOn, which tries the remaining dice, then grants an
 * owed roll and at last passes the turn. A finished roll enters it directly or after the undo
 * offer, and CheckTurn comes back to it for the dice still left. A tap is checked against the roll
 * and the rules before it is sent and played.
 */
#include "rules/vesko/vesko_engine.h"

#include <algorithm>

#include "rules/game_ai.h"

namespace rules {

void VeskoEngine::Initialize() {
  GameEngine::Initialize();
  // No pairs here, whatever a message said: the carried token would follow every move.
  for (TokenData* token : Data().GetTokens()) token->RemovePartner();
}

void VeskoEngine::RollComplete(int index, int numDices, float timeLeft) {
  table_.readQueue = true;
  PlayerData* player = RollingPlayer(index);
  if (!player) return;
  if (!player->IsSelf() || !OfferUndo(*player, numDices, timeLeft)) return GoOn(*player);
  // A forced move waits for the window instead of a tap.
  ActiveTokens active = GetActiveTokens(*player);
  // Exactly one token with exactly one move leaves nothing to choose.
  bool forced = active.size() == 1 && active[0].moves.size() == 1;
  if (!forced) CheckMoves(*player, false);
  // The queue stays closed while the undo offer is open, forced move or not.
  table_.readQueue = false;
}

void VeskoEngine::GoOn(PlayerData& player) {
  if (CheckMoves(player, true)) return;
  if (player.rewardState == RewardState::DiceRollImmediate ||
      player.rewardState == RewardState::DiceRollTurnEnd) {
    // Dice that nobody could use are dropped here so that they do not mix with the owed roll.
    player.ClearRolledDice();
    return Board().EnableDiceRoll(player.index);
  }
  if (player.TurnSkippedDueToTripleDouble()) table_.ShowFloatMessage("TURN_OVER_DD");
  SwitchTurn();
}

void VeskoEngine::TokenClicked(int index, int tokenIndex, int num) {
  PlayerData* player = ActingPlayer(index);
  if (!player) return;
  CloseUndo(*player, Config().GetNumDices());

  // The tokens may be those of another seat, while the dice and the active index remain the
  // player's.
  PlayerData& mover = GetMover(*player);
  const TokenData* token = mover.GetToken(tokenIndex);
  bool rolled = std::ranges::find(player->rolledDices, num) != player->rolledDices.end();
  // Only a number still among the rolled dice and legal for this token goes on; otherwise nothing
  // is sent or moved, though the undo offer is already closed.
  if (!token || !rolled || CanMove(*token, num, mover.HasKilled()) == -1) return;

  // Kept before the move so that the message and MoveToken name the same starting square.
  int start = token->position;
  if (!Config().againstAI) {
    table_.SendTokenMove(
        {.tokenIndex = tokenIndex, .activeIndex = player->index, .num = num, .start = start});
  }
  MoveToken(player->index, tokenIndex, num, start);
}

void VeskoEngine::CheckTurn(int index) {
  PlayerData* active = Data().GetActivePlayer();
  // During a reconnect the turn is not driven on from here.
  if (!active || table_.gameState == GameState::Reconnecting) return;
  if (active->IsGameOver()) {
    Board().EndTurn(index);
    return SwitchTurn();
  }
  if (PlayerData* player = ActingPlayer(index)) GoOn(*player);
}

void VeskoEngine::Undo(bool undo) {
  table_.readQueue = true;
  PlayerData* player = UndoingPlayer();
  if (!player) return;
  int numDices = Config().GetNumDices();
  if (!undo) return KeepRoll(*player, numDices);
  // Comes before the roll is taken back, so that no token stays offered for dice that are gone.
  Board().DeActivateTokens(player->index);
  TakeRollBack(*player, numDices);
}

void VeskoEngine::ReStartTurn(int index) {
  if (PlayerData* player = Data().GetPlayer(index)) CheckMoves(*player, true);
}

}  // namespace rules
