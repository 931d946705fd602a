#pragma once

#include <cstdint>

// The enumerations that the wire, the rules and the table's screens share. Their numbers travel
// in messages and stand in saved games. The server may send numbers that have no name here.
namespace wire {

enum class GameMode : int32_t {
  None = 0,
  OneVsOne = 1,
  FourPlayer = 2,
  Private = 3,
  Teamup = 4,
};

// Which board game. Parchisi is only a name: it has no rules here.
enum class GameType : int32_t {
  None = 0,
  Vesko = 1,
  Ludo = 2,
  SnakeAndLadder = 3,
  Parchisi = 4,
};

// Rule variant of a room.
enum class RoomType : int32_t {
  None = 0,
  Classic = 1,
  Quick = 2,
  Master = 3,
  Arrow = 4,
  VeskoLong = 5,
  QuickArrow = 6,
  QuickClassic = 7,
};

enum class MatchType : int32_t {
  None = 0,
  Tournament = 1,
};

// What an event or big-bet room scores.
enum class WinType : int32_t {
  Win = 0,
  Kill = 1,
  Goal = 2,
};

// State of a whole table.
enum class GameState : int32_t {
  InActive = 0,
  Matching = 1,
  Active = 2,
  Over = 3,
  Joining = 4,
  Reconnecting = 5,
};

enum class TournamentState : int32_t {
  None = 0,
  Matching = 1,
  Qualifier = 2,
  Finals = 3,
  Over = 4,
};

// Who plays a seat. SelfBot is the player's own seat while the server plays it.
enum class PlayerType : int32_t {
  Self = 0,
  SelfBot = 1,
  Bot = 2,
  Remote = 3,
};

// State of a seat. Partner: finished, and now playing the partner's tokens.
enum class PlayerState : int32_t {
  Active = 0,
  Left = 1,
  Completed = 2,
  DiceRoll = 3,
  TokenMove = 4,
  Partner = 5,
};

enum class TokenState : int32_t {
  Home = 0,
  Out = 1,
  Goal = 2,
};

// The extra action that a seat is owed.
enum class RewardState : int32_t {
  None = 0,
  DiceRollImmediate = 1,
  DiceRollTurnEnd = 2,
  TokenMoveTen = 3,
  TokenMoveTwenty = 4,
};

// How far a player got in a tournament.
enum class TournamentStatus : int32_t {
  None = 0,
  Out = 1,
  Qualifier = 2,
  Final = 3,
};

}  // namespace wire
