#pragma once

#include <map>
#include <random>
#include <string>
#include <vector>

#include "engine/button.h"
#include "tests/days/screens.h"

namespace game {

// A player who has something of everything, and taps and asks for whatever there is. SEED=2 makes
// another one.
class BusyLife : public LifeOnScreens {
 public:
  BusyLife();

  // Opens the game of a member of a club, who needs no more lessons.
  void Begin();
  // So that little is refused.
  void Enrich();

  // Any button that can be tapped. Often it is the one that was tapped least, at times twice.
  void TapAny();
  // The same one, if it is still there.
  void TapAgain();
  // What a screen asks the server for, without the screen.
  void AskAny();
  // From a table, as a player does who wants nothing else. The server may lead back to it at first.
  void GoToLobby();
  // To the lobby's first page, from wherever the taps have led.
  void Leave();
  // Where both sides disagree about what the player owns; empty when they don't.
  std::string WrongBelongings();

  size_t Any(size_t count) { return random_() % count; }
  // What was done since this was last cleared.
  std::string told;

 private:
  // In any order.
  std::vector<Button*> Buttons();
  bool CanTap(Button& button);
  void Tap(Button& button);
  int TwiceAtTimes();

  std::mt19937 random_;
  std::map<std::string, int> tapped_;
  std::string last_;
};

}  // namespace game
