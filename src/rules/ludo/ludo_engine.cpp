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
  if (player->GetState(true) == PlayerState::DiceRoll) return EnableDice(*player);
  bool canMove = CheckMoves(*player, !offered);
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
  CloseUndo(*player, Config().GetNumDices());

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
bool LudoEngine::IsAlreadyPlayed(const rules::TokenMove& move) {
  return std::erase_if(playedMoves_, [&](const rules::TokenMove& played) {
           return played.activeIndex == move.activeIndex && played.num == move.num &&
                  played.tokenIndex == move.tokenIndex && played.start == move.start;
         }) > 0;
}

bool LudoEngine::MoveToken(int index, int tokenIndex, int num, int start) {
  if (IsAlreadyPlayed(
          {.tokenIndex = tokenIndex, .activeIndex = index, .num = num, .start = start})) {
    table_.readQueue = true;
    return true;
  }
  table_.readQueue = false;
  PlayerData* player = Data().GetActivePlayer();
  if (!player || player->index != index || !player->RemoveDice(num)) return false;
  PlayerData& mover = GetMover(*player);
  TokenData* token = mover.GetToken(tokenIndex);
  if (!token || token->position != start || CanMove(*token, num, mover.HasKilled()) == -1)
    return false;

  Path path = ludo::GetPath(*token, num, roomType_, mover.HasKilled());
  int arrowEnd = FollowArrow(mover, path.back());
  TokenData* partner = token->partner;
  int partnerIndex = GetPartnerIndex(index);
  const TokenList& table = Data().GetTokens();
  TokenList captured = ludo::Land(*token, path.back(), partnerIndex, roomType_, table);
  if (arrowEnd != -1) {
    TokenList more = ludo::Land(*token, arrowEnd, partnerIndex, roomType_, table);
    for (TokenData* token : more) captured.push_back(token);
    GiveRoll(*player);
  }
  if (!captured.empty()) {
    ++mover.killCount;
    GiveRoll(*player);
  }
  if (token->state == TokenState::Goal) GoalReached(*player);
  if (!player->IsSelf()) {
    playedMoves_.push_back(
        {.tokenIndex = tokenIndex, .activeIndex = index, .num = num, .start = start});
  }
  Board().MoveToken(index, *token, partner, captured, num, start, path, arrowEnd);
  return true;
}

int LudoEngine::FollowArrow(const PlayerData& mover, int square) const {
  if (!ludo::HasArrows(roomType_)) return -1;
  int end = ludo::ArrowEnd(mover.index, square);
  bool closed =
      end == ludo::GoalSquare[mover.index] && !ludo::IsColumnOpen(roomType_, mover.HasKilled());
  return closed ? -1 : end;
}

void LudoEngine::CheckTurn(int index) {
  PlayerData* active = Data().GetActivePlayer();
  if (!active) return;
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

int LudoEngine::CanMove(const TokenData& token, int num, bool hasKilled) const {
  return ludo::CanMove(token, num, roomType_, hasKilled, Data().GetTokens());
}

bool LudoEngine::CanKill(const TokenData& token, int pathEnd, int partnerIndex) const {
  return ludo::CanKill(token, pathEnd, partnerIndex, Data().GetTokens());
}

bool LudoEngine::CanBeKilled(const TokenData& token, int pathEnd, int partnerIndex) const {
  return ludo::CanBeKilled(token, pathEnd, partnerIndex, roomType_, Data().GetTokens());
}

bool LudoEngine::IsSafe(const TokenData& token, int pathEnd, int partnerIndex) const {
  return ludo::IsSafe(token, pathEnd, partnerIndex, Data().GetTokens());
}

}  // namespace rules
