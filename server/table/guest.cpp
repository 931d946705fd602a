#include "server/table/guest.h"

#include "server/server.h"

namespace server {

constexpr int kOldMessages = 4;
// How long people have a game in mind that they wait for. Friends talk elsewhere before they play.
constexpr double kSearchRemembered = 5 * 60, kGameRemembered = 3600;
constexpr double kResultRemembered = 7 * 24 * 3600;

Guest::Guest(Server& server, Player& player) : player(player), server_(server) {}

Session* Guest::Connection() const { return server_.Find(player.user.userId); }

void Guest::StopWatching() {
  if (watched && tournament) watched->StopWatching(*this, tournament->State());
}

void Guest::OnNewClient() { newSince_ = server_.clock.Now(); }

void Guest::OnClientGone() {
  StopWatching();
  if (!newSince_) goneSince_ = server_.clock.Now();
}

bool Guest::WillPay(int stake) const {
  bool knows = IsHere() ? !newSince_ : server_.clock.Now() <= goneSince_ + kGameRemembered;
  return player.user.coins >= stake && knows;
}

bool Guest::HasForgottenSearch() const {
  return newSince_ && *newSince_ > goneSince_ + kSearchRemembered;
}

bool Guest::HasForgottenGame() const {
  return (room || tournament) && server_.clock.Now() > goneSince_ + kResultRemembered && !IsHere();
}

void Guest::OnAnswered(const wire::RoomJoin& wanted) {
  answered_ = Connection()->join.deviceId + wire::ToJson(wanted);
  OnAnsweredAgain();
}

void Guest::OnAnsweredAgain() {
  isAnswerLost_ = false;
  // The connection keeps it until the client has heard what came before.
  auto unheard = std::make_shared<char>();
  unheardAnswer_ = unheard;
  Connection()->IfLost([this, unheard] { isAnswerLost_ = true; });
}

bool Guest::IsRepeated(const wire::RoomJoin& wanted) const {
  return (isAnswerLost_ || !HasHeardAnswer()) &&
         Connection()->join.deviceId + wire::ToJson(wanted) == answered_;
}

bool Guest::IsComingBack() const {
  constexpr double kLongest = 5;
  return IsHere() && newSince_ && server_.clock.Now() < *newSince_ + kLongest;
}

Guest::Order Guest::Receive(int sequence, std::string_view text) {
  size_t hash = std::hash<std::string_view>()(text);
  // Until a client has played the answer from which both count, it goes on with its old numbers.
  // When it never comes to the new ones, the first of them was lost.
  if (isFresh_ && sequence != 2) return ++old_ < kOldMessages ? Order::Old : Order::Gap;
  // What it said until then can have used the number 2 and more, too.
  bool again = sequence == 2 && hash != lastText_;
  if (sequence <= received_ && !again) return Order::Old;
  if (sequence > received_ + 1) return Order::Gap;
  isFresh_ = false;
  received_ = sequence;
  lastText_ = hash;
  return Order::Next;
}

}  // namespace server
