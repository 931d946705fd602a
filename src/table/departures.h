#pragma once

#include <functional>
#include <memory>
#include <string>

#include "rules/records.h"

namespace game {

class GameManager;

// Players who leave the table. This player is asked first; the table is left when the server says
// so.
class Departures {
 public:
  explicit Departures(GameManager& games) : games_(games) {}

  // What the player leaves the table for: nothing, or somebody's invite.
  struct Errand {
    std::function<void()> callback;  // runs once the table is left
    std::string inviter;
    bool isForced = false;  // also ends a tournament between two games
  };
  // Asks, where leaving is possible.
  void Ask(Errand errand);
  // Somebody has come to the table.
  void OnArrival();
  // The table goes on after a break, in which the game may have begun.
  void OnRestored(bool hasBegun);
  // A game begins, or one of the tournament ends, and closes what lies over the table. Whoever was
  // asked whether to leave has not said yes, and plays on.
  void ClearTable();
  // Somebody has left, whoever it was.
  void OnQuit(const wire::GameQuit& quit);

  // What was wanted after leaving, once.
  std::function<void()> TakeCallback() { return std::exchange(errand_, {}).callback; }
  void Forget() { errand_ = {}; }

 private:
  struct Question {
    std::string heading, message;
    bool isPlaying = false;
  };
  // None where the player can't leave now.
  std::shared_ptr<Question> WhatToAsk() const;
  // What leaving a running game does to stake, prize and streak, in words.
  std::string Consequences() const;
  bool IsAsking() const;
  bool IsHere(const std::string& inviter) const;
  void OnNo();
  void OnYes();

  void LeaveTournament(const wire::GameQuit& quit);
  void LeaveQualifier(const wire::GameQuit& quit);
  void LeaveTable(const wire::GameQuit& quit);
  void FreeSeat(int index);
  // A seat of the running game stays empty.
  void AbandonSeat(int index);

  GameManager& games_;
  Errand errand_;
  std::weak_ptr<Question> question_;  // as long as a dialog asks it
};

}  // namespace game
