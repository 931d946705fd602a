#pragma once

#include <cstdint>

namespace game {

class GameManager;

// Asks the server for a seat, or for the whole table after a break: every 5 seconds until there is
// an answer, 5 times at most. Then the player decides.
//
// From the tap on a game to its table:
//   1. The phone asks for a seat (RJ), here.
//   2. The server (`Tables` in server/table/tables.h) gives a player one seat at most. Whoever asks
//      for the one that they have is told of it again; whoever asks for another one leaves it.
//      Until the phone has surely heard the answer, the same request from it is no new one.
//   3. The answer is the seat or a refusal (RJA), or the whole table if that game runs (RCA).
//   4. `RoomAnswers` builds the table from it, once the board is there (`TableQueue`).
// When the line comes back, the phone asks again: for the seat while nobody has answered, else for
// the whole table (RC). In a tournament it always asks for the table first, as it may have begun.
//
// The server takes the stake when the game begins (`Room::Begin`, for a tournament once in
// `Tournament::BeginQualifiers`), whether the phone hears of it or not. Whoever can't pay, is gone
// for an hour, or has come back but not to the table loses the seat instead.
//
// So the lobby has to find the seat again, also after a restart. The settings keep for it:
//   RoomId, TournamentId  what the answer named
//   SeatAsked             nobody here knows what came of the last request: the lobby asks
//   SeatGivenUp           the player waits no more: the lobby gives the seat back, unless its game
//                         has begun
class RoomRequests {
 public:
  explicit RoomRequests(GameManager& games) : games_(games) {}

  // The player wants to play now.
  void SendRoomJoin();
  // They did when they asked for a seat, and nobody may have heard it. Whoever has put the phone
  // away since no longer expects a game for which they pay, and goes to the lobby.
  void RepeatRoomJoin();
  void SendRoomCheck();
  // An answer has come, or nobody waits for one any more.
  void Stop();
  // The player doesn't wait for an answer. Whether a game has begun without them all the same, for
  // which they pay, the lobby finds out.
  void Cancel();
  // Whether a seat was asked for and nobody has answered yet. An answer counts also when what came
  // behind it has made it out of date before it was played.
  bool IsUnheard() const { return isUnheard_; }
  void OnHeard() { isUnheard_ = false; }
  // The phone has slept since a seat was asked for. When an answer has waited on it, a good part of
  // the game may have come behind it.
  void OnWake() { hasSlept_ = true; }
  bool HasSlept() const { return hasSlept_; }
  // Whether the server has a table for this player, as far as is known here.
  bool IsAtTable() const;
  // The whole table was asked for, and its game had not begun before.
  bool IsWaiting() const;

  // --- News of the connection ---
  void OnReconnecting(bool hbMissed, int attempt);
  void OnRouterJoined();
  // Nobody answers this device any more when the account is used on another one. Whoever closes the
  // message of it would look at a table that stands still, and wait for ever to leave it.
  void CheckSecondConnection() const;

 private:
  struct Request;
  static const Request kJoin, kCheck;

  void Start(const Request& request);
  void Send();
  void GiveUp();
  void RoomJoin();
  void RoomCheck();

  GameManager& games_;
  const Request* request_ = nullptr;
  int attempt_ = 0;
  int timer_ = 0;
  int64_t wantedAt_ = 0;  // when the player last said so
  bool isUnheard_ = false;
  bool hasSlept_ = false;
  bool askedPlayer_ = false;
  bool isWaiting_ = false;  // for the game to begin, as far as is known here
};

}  // namespace game
