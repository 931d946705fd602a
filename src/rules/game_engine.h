#pragma once

#include <vector>

#include "rules/game_data.h"
#include "rules/moves.h"
#include "rules/room_rules.h"
#include "rules/table_context.h"

namespace rules {

// The rules of one game between the table's views, its model and the server. It turns a tap into a
// legal move, applies moves to the model, tells the board what to show, reports the player's
// decisions, and in games without a server also runs the order of turns. Tokens move as in Ludo and
// Vesko (`move_rules.h`).
class GameEngine {
 public:
  GameEngine(TableContext& table, RoomType roomType, int playerCount);
  virtual ~GameEngine();

  // Rebuilds what the engine keeps from the model: at every game start and every reconnect.
  virtual void Initialize();
  void SetRoomType(RoomType roomType) { room_ = &RulesOf(room_->game, roomType); }
  const RoomRules& Room() const { return *room_; }

  // The steps of a turn. Views call them when the player acts, an animation or a clock ends.
  // The rolled values; none while dice are on their way or nothing can be rolled.
  virtual std::vector<int> DiceClicked(int index, int numDices);
  virtual void RollComplete(int index, int numDices, float timeLeft) = 0;
  virtual void TokenClicked(int index, int tokenIndex, int num) = 0;
  virtual void TokenMoved(int index, int tokenIndex);
  virtual void TimeUp(int index);
  // The player took the roll back (true) or kept it.
  virtual void Undo(bool undo) = 0;
  // Applies the player's own or a received move; false when it does not fit the table.
  virtual bool MoveToken(int index, int tokenIndex, int num, int start);
  // Goes on with a turn after the table was rebuilt.
  virtual void ReStartTurn(int index) = 0;

  // What a move would mean. `partnerIndex` is the seat whose tokens are friends: `GetPartnerIndex`.
  // The square that `num` takes the token to, or -1.
  virtual int CanMove(const TokenData& token, int num, bool hasKilled) const;
  virtual bool CanKill(const TokenData& token, int pathEnd, int partnerIndex) const;
  virtual bool CanBeKilled(const TokenData& token, int pathEnd, int partnerIndex) const;
  virtual bool IsSafe(const TokenData& token, int pathEnd, int partnerIndex) const;
  bool CanGoal(const TokenData&, int pathEnd) const { return pathEnd == GetGoalEnd(); }
  // Whether the dice in hand allow any move.
  bool HasMoves(PlayerData& player) const { return !GetActiveTokens(player).empty(); }

  // The shape of the board.
  int GetFirstSquareForIndex(int index) const { return room_->board.FirstSquare[index]; }
  int GetLastSquareForIndex(int index) const { return room_->board.LastSquare[index]; }
  int GetGoalSquareForIndex(int index) const { return room_->board.GoalSquare[index]; }
  int GetTotalSquare() const { return room_->board.TotalSquare; }
  int GetLastSquareToGoal() const { return room_->board.LastSquareToGoal; }
  int GetGoalEnd() const { return room_->board.GoalEnd; }
  // The end of the arrow that starts there for this seat, or -1.
  int LandedOnArrow(int index, int position) const;
  // Whether tokens of the seat can stand there, home and goal included.
  bool IsSquare(int index, int position) const;
  // The tokens on a square; none for home and goal.
  TokenList GetTokensAtPos(int position) const;

  // The seat finished or left: its tokens that are not at the goal go home.
  virtual void MoveAllTokenToHome(PlayerData& player);
  // Gives ranks when a player left a game without a server.
  virtual void SetOfflineranks(int playerIndex);

  int GoalRequired() const { return room_->goals; }
  int GetNextRank() { return ++firstRank_; }
  int GetLastRank() { return lastRank_--; }

  // The seat whose tokens `player` moves: its partner's once it has finished in a team.
  PlayerData& GetMover(PlayerData& player) const;
  // The seat that plays with `index`, in games without teams itself.
  int GetPartnerIndex(int index) const;

 protected:
  GameData& Data() const { return *table_.gameData; }
  GameConfiguration& Config() const { return *table_.gameConfiguration; }
  GameBoardView& Board() const;
  // What every board can do, on the board of this game.
  virtual BoardView& View() const { return Board(); }
  // The active seat's player if `index` may act for it: it is active itself, or the active one
  // plays its partner's tokens. Else none.
  PlayerData* ActingPlayer(int index) const;

  // The seat's player if the roll that has just ended still counts: it has the turn and the time
  // for it, and did not leave meanwhile. Else none.
  PlayerData* RollingPlayer(int index) const;

  // Reports a roll of the player's own that can no longer be taken back.
  void CommitRoll(PlayerData& player, int numDices);
  // Closes an open undo window and commits its roll.
  void CloseUndo(PlayerData& player, int numDices);
  // Opens the undo window for a roll of the player's own, or commits the roll.
  bool OfferUndo(PlayerData& player, int numDices, float timeLeft);
  // Whether the allowance covers an undo of this roll: it is charged once for each.
  virtual bool HasUndoLeft(const PlayerData& player) const;
  // The player who may decide an undo: the active one, at this device.
  PlayerData* UndoingPlayer() const;
  void TakeRollBack(PlayerData& player, int numDices);
  void KeepRoll(PlayerData& player, int numDices);

  // True when the seat holds too few dealt dice for a roll; they are then on their way.
  bool AwaitDices(PlayerData& player, int numDices);
  // Dice for a roll without a server: a seat that waited long enough for its six gets one.
  virtual wire::List<int32_t> DrawLocalDices(const PlayerData& player);

  // The moves that the dice in hand allow, with the seat's own or its partner's tokens.
  virtual ActiveTokens GetActiveTokens(PlayerData& player) const;
  // Offers the player's moves, or plays the only one when `autoMove` says so. False without moves.
  bool CheckMoves(PlayerData& player, bool autoMove);

  // A token of `player`'s side reached the goal: counts it, finishes the seat or gives another
  // roll.
  void GoalReached(PlayerData& player);
  // Grants another roll.
  virtual void GiveRoll(PlayerData& player) = 0;
  // Offers or plays what the active seat can still do; at the end of the turn calls `SwitchTurn`.
  virtual void CheckTurn(int index) = 0;

  // Ends the turn. Without a server the next one, or the end of the game, follows after 0.5 s.
  virtual void SwitchTurn();

  TableContext& table_;
  int firstRank_ = 0;  // the best rank given so far
  int lastRank_;       // the worst rank still free

 private:
  // Whether this turn's time has run out. With a server, that one decides.
  bool IsTimeUp() const;
  void CheckSelect(PlayerData& player, TokenData& token, const Moves& moves, bool autoMove);
  void StartNextTurn();
  void Complete(PlayerData& player);
  // Where an arrow takes a token that lands on the square, or -1.
  int FollowArrow(const PlayerData& mover, int square) const;

  const RoomRules* room_;
  int timedOutTurn_ = -1;  // the turn whose time ran out last
};

// The seat after `index` that still plays, or -1 when the game is over.
int NextSeat(const GameData& data, int index);
// Two dice for the start of a turn.
wire::List<int32_t> DrawDices(TableContext& table);
bool HasSix(const wire::List<int32_t>& dices);
// Whether the seat rolled so long without a six that the next one is due.
bool HasWaitedForSix(const PlayerData& player);
// The result of a game that ended on this device.
GameEnd MakeGameEnd(GameData& data);

}  // namespace rules
