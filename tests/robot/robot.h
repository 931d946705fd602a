#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <random>
#include <string>
#include <vector>

#include "engine/renderer.h"
#include "tests/support/game/watcher.h"
#include "tests/support/game_server.h"
#include "tests/support/harness.h"

namespace tests {

// A player without a plan: taps, drags, types and presses back on whatever is on the screen, in the
// whole game at a real server, both as fast as the machine can. What was tapped less often draws it
// more, and most games that it begins it plays to their end. Now and then the connection breaks,
// also at the very tap, the phone is put aside, turned or set to another language or time, or the
// game is killed and started again.
class Robot {
 public:
  // Only one of several players at a server may break its lines.
  Robot(unsigned seed, GameServer& server, bool breaksLines = true);
  ~Robot();

  // As a guest.
  void Enter();
  // In time of the game. Fails the test when something is wrong.
  void Play(double seconds);
  // Once no game is running. The phone lies there, half of the time with the game still open.
  void StayAway(int days, const std::function<void()>& meanwhile);

  // How far it got: the names of all that it has seen.
  const std::set<std::string>& Seen() const { return watcher_.Shown(); }

 private:
  // Things that take touches, as they are found by touching everywhere.
  std::vector<engine::Object*> Touchables();

  void Start();
  void Run(double seconds);
  void Act();
  // Without leaving the game that runs.
  void PlayOn();
  void TapSomething();
  void TapAnywhere();
  void Drag();
  void Type();
  void GoBack();
  void LeavePhone();
  void TurnPhone();
  void ChangeLanguage();
  void MoveClock();
  void BreakConnection();
  // What the tap asks for gets lost, and nothing may wait for it for ever.
  void CutAtTap();
  // The player has lost nothing when a killed game is back.
  void Restart();

  void Note(std::string step);
  void CheckScreen();
  // In a quiet lobby the player owns what the server has written down, and sees it.
  void CheckBalance();
  void CheckMemory();
  void CheckErrors();
  int Chance(int among) { return static_cast<int>(random_() % static_cast<unsigned>(among)); }
  engine::Vec2 AnyPoint();

  std::mt19937 random_;
  GameServer& server_;
  const bool breaksLines_;
  std::unique_ptr<Harness> game_;
  engine::Renderer renderer_;
  struct Step {
    std::string what;
    int times = 1;
  };
  std::deque<Step> steps_;             // the last ones
  std::map<std::string, int> tapped_;  // how often
  Watcher watcher_;
  std::string screen_;  // its texts, since `unchanged_` steps
  int unchanged_ = 0;
  double played_ = 0, nextDrawing_ = 0;
  int64_t usualMemory_ = 0;
  std::string scene_;
  bool playsOn_ = false;
};

}  // namespace tests
