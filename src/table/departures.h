#pragma once

#include <functional>
#include <string>

#include "rules/records.h"

namespace game {

class GameManager;

// Players who leave the table. This player is asked first; the table is left when the server says
// so.
class Departures {
 public:
  explicit Departures(GameManager& games) : games_(games) {}

  // Asks, where leaving is possible. The callback runs once the table is left.
  void Ask(std::function<void()> callback);
  // Somebody has come to the table.
  void OnArrival();
  // Somebody has left, whoever it was.
  void OnQuit(const wire::GameQuit& quit);

  // What was wanted after leaving, once.
  std::function<void()> TakeCallback() { return std::exchange(callback_, nullptr); }
  void Forget() { callback_ = nullptr; }

 private:
  struct Question {
    std::string heading, message;
  };
  // None where the player can't leave now.
  std::optional<Question> WhatToAsk() const;
  bool IsInviterHere() const;
  void OnNo();
  void OnYes();

  void LeaveTournament(const wire::GameQuit& quit);
  void LeaveQualifier(const wire::GameQuit& quit);
  void LeaveTable(const wire::GameQuit& quit);
  void FreeSeat(int index);
  // A seat of the running game stays empty.
  void AbandonSeat(int index);

  GameManager& games_;
  std::function<void()> callback_;
  bool isAsking_ = false;
};

}  // namespace game
