#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "server/session.h"
#include "server/table/next_step.h"

namespace server {

class Room;
class Tournament;

// A person at the tables. What the tables and they say to each other is numbered in both
// directions; a number that is missing means that something was lost.
class Guest {
 public:
  Guest(Server& server, Player& player);

  Player& player;
  // Where they sit.
  std::shared_ptr<Room> room;
  int seat = -1;
  std::string code;       // by which they came to it
  std::string leftTable;  // the last one that they left before its game
  // What they take part in, and which of its rooms they watch.
  std::shared_ptr<Tournament> tournament;
  int entrant = -1;
  std::shared_ptr<Room> watched;
  void StopWatching();

  bool IsHere() const { return Connection() != nullptr; }
  int ClientVersion() const { return IsHere() ? Connection()->join.clientVersion : 0; }
  // A client that has just connected may not know that they have a seat, nor what they watched. It
  // does when it asks for a table: for a new one or for the one that they have.
  void OnNewClient();
  void OnTableAsked() { newSince_.reset(); }
  void OnClientGone();
  // A client repeats its request for a seat until it hears an answer. That asks for no second seat,
  // also when their connection ended before they heard, and the next one repeats it.
  void OnAnswered(const wire::RoomJoin& wanted);
  // They are told once more what came of it.
  void OnAnsweredAgain();
  bool IsRepeated(const wire::RoomJoin& wanted) const;
  // They know better by now, and what they ask for next is another seat.
  void OnHeard() { answered_.clear(); }
  // The answer can still be on its way. Another one would be taken for that to the next request.
  bool HasHeardAnswer() const { return unheardAnswer_.expired(); }
  bool IsAnswerLost() const { return isAnswerLost_; }
  // Not when they have spent it while they waited, nor when their client doesn't know. Nor when it
  // has been gone for so long that they no longer have the game in mind.
  bool WillPay(int stake) const;
  // Their client has just come back, after so long that they don't go on with a search.
  bool HasForgottenSearch() const;
  // It has been gone for so long that nobody asks any more how their last game ended.
  bool HasForgottenGame() const;
  // It may still ask.
  bool IsComingBack() const;

  // Reaches them only when they are here.
  template <class Payload>
  void Send(std::string_view code, Payload payload) {
    if (Session* session = Connection()) {
      wire::Message<Payload> message;
      message.Sequence = ++sent_;
      message.Payload = std::move(payload);
      session->SendMessage("ga", code, std::move(message));
    }
  }
  // An answer that describes the whole table: both sides count anew from it.
  template <class Payload>
  void SendFirst(std::string_view code, Payload payload) {
    sent_ = 0;
    received_ = 1;
    old_ = 0;
    isFresh_ = true;
    Send(code, std::move(payload));
  }

  enum class Order { Next, Old, Gap };
  // Where a message that they sent stands in the order.
  Order Receive(int sequence, std::string_view text);

 private:
  Session* Connection() const;

  Server& server_;
  // When their client came that has not asked for a table yet.
  std::optional<double> newSince_;
  // When the last one went that had.
  double goneSince_ = 0;
  std::string answered_;  // the phone, and its last request for a seat
  bool isAnswerLost_ = false;
  // Gone when their client has heard the answer, or can't hear it any more.
  std::weak_ptr<void> unheardAnswer_;
  int sent_ = 0;
  int received_ = 0;
  size_t lastText_ = 0;
  bool isFresh_ = false;  // nothing new came since the last SendFirst
  int old_ = 0;           // what came instead
};

// Before a game. Whoever pays no stake goes home, and the others wait on, also for those who are
// coming back. False when everybody is there to pay.
template <class Seats, class Free, class Wait>
bool FreeUnpaid(const Seats& seats, int stake, const NextStep& next, Free free, Wait wait) {
  bool isAnyMissing = false;
  for (int i = 0; i < std::ssize(seats); ++i) {
    Guest* guest = seats[i] ? seats[i]->guest : nullptr;
    if (!guest || guest->WillPay(stake)) continue;
    isAnyMissing = true;
    guest->IsComingBack() && !next.IsTooLate() ? wait() : free(i);
  }
  return isAnyMissing;
}

}  // namespace server
