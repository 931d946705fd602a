#pragma once

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "rules/game_configuration.h"
#include "server/server.h"
#include "tests/server/hand_clock.h"
#include "tests/support/temporary_data.h"

namespace tests {

class People;

// Somebody who plays the whole game, from the lobby on, in a process of its own: it taps what can
// be tapped, and tells what it sees.
class Person {
 public:
  ~Person();

  const std::string name;

  // --- What they do with the next step ---
  void Join(const rules::GameConfiguration& game);
  void Start() { Do("start"); }    // the host of a private table
  void Leave() { Do("leave"); }    // with the question that comes first
  void GoHome() { Do("home"); }    // from the result
  void Watch() { Do("watch"); }    // a running game of the tournament
  void Rest() { Do("rest"); }      // looks on and taps nothing
  void ComeBack() { Do("back"); }  // and takes the seat back from the server

  // --- Their phone ---
  // The server may learn of a lost line at once, or not before they are back.
  void LoseLine(bool isNoticed);
  void FindLine();
  void Kill();
  void Restart();
  bool IsOnline() const { return isOnline_; }

  // --- What they see ---
  struct View {
    int gameState = 0, tournamentState = 0;
    int self = -1, rank = 0;
    int64_t gold = 0, gems = 0;
    bool isWatching = false;
    std::string room;
  };
  View now;
  // "seat 2, pawns 0:0,12,33,0 2:5,0,0,0" for each turn.
  std::vector<std::string> turns;
  double lastTurn = 0;
  // The ranks by seat, when the game is over.
  std::string result;
  const wire::UserPayload& Account() const { return account_.user; }

 private:
  friend class People;
  struct Line;

  Person(People& people, std::string name, server::Player& account);
  void Do(const std::string& what) { told_ += "do " + what + "\n"; }
  void Launch();
  void Write();
  void Read();
  void Hear(const std::string& line);

  People& people_;
  server::Player& account_;
  const std::string folder_;
  std::vector<std::unique_ptr<Line>> lines_;  // the last one is in use
  std::string told_;                          // since the last step
  bool isOnline_ = false;
  int process_ = 0, socket_ = -1;
};

// Some of them at one server, which runs here. Time goes on when all have done their step, so a
// game takes the same course with the same seed, and as long as the processor needs.
class People {
 public:
  explicit People(uint32_t seed);
  ~People();

  Person& Add(const std::string& name);
  void Pass(double seconds);
  // False when it never happens.
  template <class Condition>
  bool Wait(Condition holds, double atMost = 3600) {
    for (double end = clock.Now() + atMost; !holds();) {
      if (clock.Now() > end) return false;
      Step();
    }
    return true;
  }

  TemporaryData data;
  HandClock clock;
  server::Server server;
  std::deque<std::unique_ptr<Person>> all;
  const uint32_t seed;

 private:
  void Step();
};

}  // namespace tests
