/*
 * Runs the course of a game that holds for any set of rules and leaves the roll, tap and undo
 * steps to a derived engine. A turn goes from `DiceClicked` through the derived steps to
 * `MoveToken`, then `TokenMoved` and `CheckTurn`, and ends in `SwitchTurn`. `MoveToken` changes
 * the model first and tells the board afterwards. `table_.readQueue` is shared by these steps: it
 * is closed while a roll, a move or a choice is in progress and opened again when the turn can go
 * on. The free functions at the end work out seat order, dice and the result for games without a
 * server.
 */
#include "rules/game_engine.h"

#include <algorithm>

#include "rules/game_ai.h"
#include "rules/move_rules.h"

namespace rules {

GameEngine::GameEngine(TableContext& table, RoomType roomType, int playerCount)
    : table_(table),
      lastRank_(playerCount),
      room_(&RulesOf(table.gameConfiguration->gameType, roomType)) {
  // The serial changes here and again in the destructor, so a number noted during one engine's
  // life no longer matches afterwards.
  ++table_.gameSerial;
}

GameEngine::~GameEngine() { ++table_.gameSerial; }

// Derives the free range of ranks from those already given. With four players, no ranks give 0 and
// 4, a single winner gives 1 and 4, a single leaver on rank 4 gives 0 and 3, and ranks 1 and 4
// together give 1 and 3.
void GameEngine::Initialize() {
  int players = Config().PlayerCount();
  int lowest = players, highest = 0;
  for (const auto& player : Data().GetPlayers()) {
    // A rank outside 1 to `players` counts as not given yet.
    if (player->rank < 1 || player->rank > players) continue;
    lowest = std::min(lowest, player->rank);
    highest = std::max(highest, player->rank);
  }
  // Winners take ranks from the top and leavers from the bottom, so the gap between is still free.
  if (highest != players) {
    firstRank_ = highest;
    lastRank_ = players;
  } else {
    firstRank_ = lowest == 1 ? 1 : 0;
    lastRank_ = lowest == 1 ? players - 1 : lowest - 1;
  }
}

std::vector<int> GameEngine::DiceClicked(int index, int numDices) {
  PlayerData* player = Data().GetPlayer(index);
  if (!player || IsTimeUp()) return {};
  table_.readQueue = false;
  if (Config().isRemoteGame) {
    // The previous roll has to be reported before the next one replaces it.
    CloseUndo(*player, numDices);
    if (AwaitDices(*player, numDices)) return {};
  } else {
    // Without a server the dice are drawn at the tap itself, so `RollDice` below finds them in the
    // seat.
    player->UpdateDice(DrawLocalDices(*player));
  }
  return Data().RollDice(index, numDices);
}

void GameEngine::TokenMoved(int index, int /*tokenIndex*/) {
  table_.readQueue = true;
  CheckTurn(index);
}

void GameEngine::TimeUp(int index) {
  // What a bot was about to do comes too late.
  if (!Config().isRemoteGame) ++table_.turnSerial;
  // Marks the turn under its new serial, so `IsTimeUp` stays true, and further taps on the dice
  // are refused, until the serial changes again. In a remote game the mark has no effect.
  timedOutTurn_ = table_.turnSerial;
  Board().DeActivateTokens(index);
  SwitchTurn();
}

// The move is checked again even if it was offered before, because received moves come through
// here too: the seat must have the turn, hold the die, and have the token on `start`.
bool GameEngine::MoveToken(int index, int tokenIndex, int num, int start) {
  table_.readQueue = false;
  PlayerData* player = Data().GetActivePlayer();
  if (!player || player->index != index || !player->RemoveDice(num)) return false;
  PlayerData& mover = GetMover(*player);
  TokenData* token = mover.GetToken(tokenIndex);
  if (!token || token->position != start || CanMove(*token, num, mover.HasKilled()) == -1)
    return false;

  // The path must be taken before `Land`, which changes the position and the pairing that it is
  // computed from.
  Path path = GetPath(*token, num, *room_, mover.HasKilled());
  int arrowEnd = FollowArrow(mover, path.back());
  // `Land` can join or split a pair, so the board is given the partner from before the move.
  TokenData* partner = token->partner;
  int partnerIndex = GetPartnerIndex(index);
  const TokenList& table = Data().GetTokens();
  TokenList captured = Land(*token, path.back(), partnerIndex, *room_, table);
  // The token lands twice, at the foot and at the end of the arrow, and can capture on both
  // squares. The captures are collected into one list and raise `killCount` by one in total.
  if (arrowEnd != -1) {
    for (TokenData* other : Land(*token, arrowEnd, partnerIndex, *room_, table))
      captured.push_back(other);
    GiveRoll(*player);
  }
  if (!captured.empty()) {
    ++mover.killCount;
    GiveRoll(*player);
  }
  // This comes after the rolls granted above, because finishing the seat sets a state that has to
  // replace theirs.
  if (token->state == TokenState::Goal) GoalReached(*player);
  Board().MoveToken(index, *token, partner, captured, num, start, path, arrowEnd);
  return true;
}

// An arrow into the goal column does not carry a seat that must capture first and has not done so.
// The token then stays on the square it reached.
int GameEngine::FollowArrow(const PlayerData& mover, int square) const {
  int end = LandedOnArrow(mover.index, square);
  bool closed =
      end == GetGoalSquareForIndex(mover.index) && !room_->IsColumnOpen(mover.HasKilled());
  return closed ? -1 : end;
}

int GameEngine::CanMove(const TokenData& token, int num, bool hasKilled) const {
  return rules::CanMove(token, num, *room_, hasKilled, Data().GetTokens());
}

bool GameEngine::CanKill(const TokenData& token, int pathEnd, int partnerIndex) const {
  return rules::CanKill(token, pathEnd, partnerIndex, *room_, Data().GetTokens());
}

bool GameEngine::CanBeKilled(const TokenData& token, int pathEnd, int partnerIndex) const {
  return rules::CanBeKilled(token, pathEnd, partnerIndex, *room_, Data().GetTokens());
}

bool GameEngine::IsSafe(const TokenData& token, int pathEnd, int partnerIndex) const {
  return rules::IsSafe(token, pathEnd, partnerIndex, *room_, Data().GetTokens());
}

int GameEngine::LandedOnArrow(int index, int position) const {
  return ArrowEnd(index, position, *room_);
}

bool GameEngine::IsSquare(int index, int position) const {
  int column = GetGoalSquareForIndex(index);
  // The column has `GetLastSquareToGoal() - 1` squares of its own; the step after the last of them
  // is the goal end, which is tested separately.
  return position == GetGoalEnd() || (position >= 0 && position <= GetTotalSquare()) ||
         (position >= column && position < column + GetLastSquareToGoal() - 1 &&
          position < GetGoalEnd());
}

TokenList GameEngine::GetTokensAtPos(int position) const {
  TokenList tokens;
  for (TokenData* token : Data().GetTokens()) {
    if (token->position == position && token->state == TokenState::Out) tokens.push_back(token);
  }
  return tokens;
}

void GameEngine::MoveAllTokenToHome(PlayerData& player) {
  for (auto& token : player.tokenData) {
    if (!token || token->state == TokenState::Goal) continue;
    // The pair is dissolved before the token goes back, so that no token at home is still linked
    // to one on the board.
    token->RemovePartner();
    token->SetPosition(0, GetGoalEnd());
  }
}

// Leavers take ranks from the bottom: with four players and no teams the first gets 4 and the next
// 3. In a team the partner leaves too, so the two get 4 and 3. Once that ends the game, those
// still playing take the next ranks from the top, in the order in which they came.
void GameEngine::SetOfflineranks(int playerIndex) {
  PlayerData* leaver = Data().GetPlayer(playerIndex);
  if (!leaver) return;
  // Zero means that no rank is left at the bottom, so counting starts again from the player count.
  if (lastRank_ == 0) lastRank_ = Config().PlayerCount();
  leaver->rank = GetLastRank();
  PlayerData* partner = Config().teamup ? Data().GetPartner(playerIndex) : nullptr;
  if (partner) {
    partner->rank = GetLastRank();
    partner->SetState(PlayerState::Completed);
  }
  if (!Data().IsGameOver()) return;
  for (const auto& player : Data().GetPlayers()) {
    if (!player->IsGameOver()) player->rank = GetNextRank();
  }
}

PlayerData& GameEngine::GetMover(PlayerData& player) const {
  PlayerData* partner =
      player.playerState == PlayerState::Partner ? Data().GetPartner(player.index) : nullptr;
  return partner ? *partner : player;
}

int GameEngine::GetPartnerIndex(int index) const {
  return Config().IsTeamup() ? (index + 2) % GameData::Seats : index;
}

GameBoardView& GameEngine::Board() const {
  // One default view stands in for a board that is not there, which spares the callers a null
  // check.
  static GameBoardView none;
  return table_.gameBoard ? *table_.gameBoard : none;
}

PlayerData* GameEngine::ActingPlayer(int index) const {
  PlayerData* active = Data().GetActivePlayer();
  if (!active) return nullptr;
  return active->index == index || active->playerState == PlayerState::Partner ? active : nullptr;
}

bool GameEngine::IsTimeUp() const {
  return !Config().isRemoteGame && timedOutTurn_ == table_.turnSerial;
}

PlayerData* GameEngine::RollingPlayer(int index) const {
  PlayerData* active = Data().GetActivePlayer();
  bool rolls = active && active->index == index && !active->IsGameOver() && !IsTimeUp();
  return rolls ? active : nullptr;
}

// Resetting the count makes the next roll a new one for the allowance, see `HasUndoLeft`.
void GameEngine::CommitRoll(PlayerData& player, int numDices) {
  table_.SendDiceRoll({.activeIndex = player.index, .numDices = numDices});
  player.ResetSameTurnUndoCount();
}

void GameEngine::CloseUndo(PlayerData& player, int numDices) {
  // Without an open window `OfferUndo` has already dealt with the roll, and committing it here
  // would report it twice.
  if (!View().IsUndoActive()) return;
  View().StopUndo();
  CommitRoll(player, numDices);
}

bool GameEngine::OfferUndo(PlayerData& player, int numDices, float timeLeft) {
  constexpr float MinTimeLeft = 4, Window = 2;
  const GameData& data = Data();
  // The time left must be above `MinTimeLeft`: at exactly 4 no window opens and the roll is
  // committed.
  if (timeLeft > MinTimeLeft && !data.undoDisabled && HasUndoLeft(player) && player.canUndo &&
      table_.IsUndoWanted()) {
    View().EnableUndo(data.nextUndoCost, Window, Window);
    return true;
  }
  // A roll that cannot be undone by its own flag is not reported from here.
  if (player.canUndo) CommitRoll(player, numDices);
  return false;
}

bool GameEngine::HasUndoLeft(const PlayerData& player) const {
  // With a maximum of 3 and 3 undos used, a new roll cannot be taken back, but one that was
  // already undone in this turn can be undone again.
  return player.undoCount < Data().maxUndoCount || player.sameTurnUndoCount > 0;
}

PlayerData* GameEngine::UndoingPlayer() const {
  PlayerData* player = Data().GetActivePlayer();
  return player && player->IsSelf() && player->index == Data().GetSelfIndex() ? player : nullptr;
}

void GameEngine::TakeRollBack(PlayerData& player, int numDices) {
  View().UndoDice(player.index, numDices);
  // Only the first undo of a roll uses up the allowance. The 1 counts the undo being sent, which
  // is not in `undoCount` yet: with a maximum of 3 and one used, the view shows 1 left.
  if (player.sameTurnUndoCount == 0)
    View().UpdateUndoLeft(Data().maxUndoCount - player.undoCount - 1);
  table_.SendUndo({.activeIndex = player.index, .numDices = numDices});
}

void GameEngine::KeepRoll(PlayerData& player, int numDices) {
  table_.SendDiceRoll({.activeIndex = player.index, .numDices = numDices});
  // Takes up the turn that the open window held back, including its end if no move is possible.
  CheckTurn(player.index);
  player.ResetSameTurnUndoCount();
}

wire::List<int32_t> GameEngine::DrawLocalDices(const PlayerData& player) {
  auto dices = DrawDices(table_);
  if (HasWaitedForSix(player)) dices[0] = 6;
  return dices;
}

bool GameEngine::AwaitDices(PlayerData& player, int numDices) {
  if (player.HasDices(numDices)) return false;
  if (Config().againstAI) {
    if (table_.gameAI) table_.gameAI->GetDice(player.index);
  } else {
    // The queue must be open, or the answer with the dice could not be read.
    table_.readQueue = true;
    table_.SendFetchDice({.activeIndex = player.index, .numDices = numDices});
  }
  return true;
}

ActiveTokens GameEngine::GetActiveTokens(PlayerData& player) const {
  const PlayerData& mover = GetMover(player);
  ActiveTokens active;
  for (const auto& token : mover.tokenData) {
    if (!token) continue;
    Moves moves;
    for (int num : player.rolledDices) {
      // Equal dice give the same move, so a token offers it once: two fours in hand make one move
      // by 4.
      if (std::ranges::find(moves, num, &Move::num) != moves.end()) continue;
      int end = CanMove(*token, num, mover.HasKilled());
      if (end != -1) moves.push_back({num, end});
    }
    // Tokens without a move are left out, so an empty result means that the seat cannot move at
    // all.
    if (!moves.empty()) active.push_back({token->index, moves});
  }
  return active;
}

bool GameEngine::CheckMoves(PlayerData& player, bool autoMove) {
  ActiveTokens active = GetActiveTokens(player);
  if (active.empty()) return false;
  PlayerData& mover = GetMover(player);
  // With a single movable token there is nothing to choose but perhaps the die. For players who
  // are neither at this device nor a bot, several tokens lead to no action here, and the result is
  // still true.
  if (active.size() == 1) {
    CheckSelect(player, *mover.GetToken(active[0].tokenIndex), active[0].moves, autoMove);
  } else if (player.IsSelf()) {
    table_.readQueue = false;
    Board().ActivateTokens(mover.index, active);
  } else if (player.playerType == PlayerType::Bot && table_.gameAI) {
    table_.gameAI->SelectToken(player.index, active);
  }
  return true;
}

void GameEngine::CheckSelect(PlayerData& player, TokenData& token, const Moves& moves,
                             bool autoMove) {
  // A lone move is played at once only with `autoMove`. Without it the token waits for a tap,
  // which leaves time to take the roll back.
  if (moves.size() == 1 && autoMove) {
    MoveToken(player.index, token.index, moves[0].num, token.position);
  } else if (moves.size() == 1 || player.IsSelf()) {
    table_.readQueue = false;
    Board().EnableToken(token.playerIndex, token.index, moves);
  } else if (player.playerType == PlayerType::Bot && table_.gameAI) {
    table_.gameAI->SelectDice(player.index, token.index, moves);
  }
}

void GameEngine::GoalReached(PlayerData& player) {
  PlayerData& mover = GetMover(player);
  if (++mover.goalCount < GoalRequired()) return GiveRoll(player);

  PlayerData* partner = Config().IsTeamup() ? Data().GetPartner(player.index) : nullptr;
  // The player was moving its partner's tokens, so the whole team is done. The player finished its
  // own first and gets the better rank.
  if (&mover != &player) {
    Complete(player);
    Complete(mover);
  } else if (partner && partner->playerState != PlayerState::Partner) {
    // The first of a team plays on with its partner's tokens; both are ranked when those finish.
    player.SetState(PlayerState::Partner);
    GiveRoll(player);
  } else {
    // The partner is in the `Partner` state here, which means that it finished first, so it is
    // ranked first.
    if (partner) Complete(*partner);
    Complete(player);
  }
  MoveAllTokenToHome(mover);
}

void GameEngine::Complete(PlayerData& player) {
  // Each call takes the next rank, so the order in which seats are completed decides their places.
  player.rank = GetNextRank();
  player.SetState(PlayerState::Completed);
}

void GameEngine::SwitchTurn() {
  table_.readQueue = true;
  // The clock and the end of an animation can both end a turn; the first step to run passes it on.
  if (Config().againstAI && table_.gameAI) table_.gameAI->SwitchTurn();
  if (!Config().isRemoteGame) table_.RunInTurn(0.5f, [this] { StartNextTurn(); });
}

void GameEngine::StartNextTurn() {
  int next = NextSeat(Data(), Data().activeIndex);
  if (next == -1) return table_.GameEnd(MakeGameEnd(Data()));
  rules::TurnSwitch turn{.activeIndex = next, .dices = DrawDices(table_)};
  // A seat that has waited six rolls is sure of a six in its opening dice: a draw of 2 and 5
  // becomes 6 and 5, while 2 and 6 stays as it is.
  if (Data().GetPlayer(next)->lastOutOfHomeDice >= 6 && !HasSix(turn.dices)) turn.dices[0] = 6;
  table_.TurnSwitch(turn);
}

// Three players leave the seat after the one opposite this player empty, two sit opposite.
static int SeatAfter(const GameConfiguration& config, int index) {
  bool two = config.playerCount == 2 || (config.playerCount <= 0 && config.PlayerCount() == 2);
  bool beforeGap =
      config.playerCount == 3 && index == (config.offlineColorIndex + 2) % GameData::Seats;
  // Two players alternate as 1, 3, 1. With three and this player on seat 0 the order is 0, 1, 2,
  // 0, which passes over seat 3.
  return (index + (two || beforeGap ? 2 : 1)) % GameData::Seats;
}

int NextSeat(const GameData& data, int index) {
  if (data.IsGameOver()) return -1;
  // Four steps can lead back to the starting seat, so the last one still playing gets the turn
  // again.
  for (int step = 0; step < GameData::Seats; ++step) {
    index = SeatAfter(*data.gameConfig, index);
    const PlayerData* player = data.GetPlayer(index);
    if (player && !player->IsGameOver()) return index;
  }
  return -1;
}

wire::List<int32_t> DrawDices(TableContext& table) {
  int first = table.RollDie();
  return {first, table.RollDie()};
}

bool HasSix(const wire::List<int32_t>& dices) { return std::ranges::find(dices, 6) != dices.end(); }

bool HasWaitedForSix(const PlayerData& player) {
  // The wait is shorter while no token is out: a count of 4 is enough with all tokens at home, but
  // not with one on the board.
  return player.lastOutOfHomeDice >= (player.AllInHome() ? 3 : 6);
}

GameEnd MakeGameEnd(GameData& data) {
  auto ranks = data.GetRanks();
  const PlayerData* self = data.GetPlayer(data.GetSelfIndex());
  GameEnd end;
  // A device without a seated player of its own gets the second message.
  end.gameEndMessage = self && self->rank == 1 ? "Well Done!" : "Good Game";
  end.ranks = std::vector<int32_t>(ranks.begin(), ranks.end());
  return end;
}

}  // namespace rules
