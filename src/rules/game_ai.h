#pragma once

#include "rules/game_engine.h"

namespace rules {

// A player that runs on the device. It plays the seats of type `Bot`; in a game against it, it also
// stands in for the server: it answers the join, deals the dice and switches the turns. Everything
// it decides enters the table through the handlers of server messages, after a short pause.
class GameAI {
 public:
  explicit GameAI(TableContext& table) : table_(table) {}
  virtual ~GameAI() = default;

  // In place of the server.
  void JoinRoom(const RoomJoin& roomJoin);
  void StartGame();
  void SwitchTurn();
  // Deals another roll to a seat that has too few dice.
  void GetDice(int index);

  // For a seat of type `Bot`.
  void RollDice(int index);
  void SelectToken(int index, const ActiveTokens& activeTokens);
  void SelectDice(int index, int tokenIndex, const Moves& moves);

 protected:
  // What differs between the games.
  virtual int NumDices() const = 0;
  // Whether the first die of the seat's turn has to be a six.
  virtual bool OwesSix(const PlayerData& player, const wire::List<int32_t>& dices) const = 0;
  // The roll by which the seat could move one token with all its dice, or 0 when that is no more
  // than its single moves.
  virtual int CombinedRoll(const PlayerData& player, const Moves& moves) const = 0;

  TableContext& table_;

 private:
  void SeatNextBot();
  void Play(int index, int tokenIndex, int num, float minPause, float maxPause);

  int playerLeft_ = 0;  // bots still to be seated
  int population_ = 0;  // seats of a table that the bot runs
};

}  // namespace rules
