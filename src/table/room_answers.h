#pragma once

#include <string_view>

#include "rules/records.h"

namespace wire {
struct RoomPurchaseAck;
struct TournFinalsJoin;
}  // namespace wire

namespace game {

class GameManager;

// Builds the table from the server's answers about a room: a seat in it, the whole room after a
// break, the final of a tournament. `RoomRequests` tells how they come about.
class RoomAnswers {
 public:
  explicit RoomAnswers(GameManager& games) : games_(games) {}

  void RoomJoinAck(const rules::RoomJoinAck& answer);
  void RoomCheckAck(const rules::RoomCheckAck& answer);
  void TournFinalsJoin(const wire::TournFinalsJoin& answer);
  void RoomPurchaseAck(const wire::RoomPurchaseAck& purchase);

  // As soon as an answer comes: what is told before it is played, such as a purchase, is newer.
  static void TakeBalance(const rules::RoomJoinAck& answer);
  static void TakeBalance(const rules::RoomCheckAck& answer);

 private:
  // Whether it answers an earlier request, for another game.
  template <class Answer>
  bool IsStale(const Answer& answer) const;
  // The room that the answer describes: what is played for, the rules, the seats. Who sits there
  // also depends on the stage of a tournament, which is taken over before.
  template <class Answer>
  void TakeRoom(const Answer& answer);
  void RefuseJoin(int errorCode, const wire::Text& errorMessage);
  // There is no way back to the table.
  void SendHome(std::string_view heading, std::string_view message);
  // The board, or the wait for others.
  void ShowJoined(const rules::RoomJoinAck& answer);
  void RefuseCheck(const rules::RoomCheckAck& answer);
  void TakeEventTimes(const rules::RoomJoinAck& answer);
  // The friend for whom this private game was made.
  void Challenge(bool withSynergy);
  void ShowWaitScreen();
  // What the answer says of the table, with all that is shown in any state of the game.
  void RestoreTable(const rules::RoomCheckAck& answer);
  // From where the game stands: the wait, the board or the result.
  void GoOn(const rules::RoomCheckAck& answer);
  void RestoreMatching();

  // --- Tournaments (room_answers_tournament.cpp) ---
  // False when this player has no table to go on with.
  bool RestoreBracket(const rules::RoomCheckAck& answer);
  void RestoreQualifier(const rules::RoomCheckAck& answer, rules::TournamentStatus own);
  void RestoreFinals(const rules::RoomCheckAck& answer, rules::TournamentStatus own);
  bool RestoreResult(const rules::RoomCheckAck& answer);
  void ShowOnBracket(const rules::PlayerInfo& player);

  GameManager& games_;
};

}  // namespace game
