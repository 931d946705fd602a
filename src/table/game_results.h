#pragma once

#include <functional>

#include "rules/records.h"

namespace game {

class GameManager;

// Results come as lists by seat; what is missing there is 0.
inline int BySeat(const wire::List<int32_t>& values, int seat) {
  return seat >= 0 && seat < std::ssize(values) ? values[seat] : 0;
}

// What the end of a game means: for somebody who played or watched it, in a tournament or not, with
// a server or without.
class GameResults {
 public:
  explicit GameResults(GameManager& games) : games_(games) {}

  void GameEnd(const rules::GameEnd& end);

  // The seat that `ranks` names the winner, or -1.
  static int WinnerOf(const wire::List<int32_t>& ranks);
  // The player's result of a qualifier, on the bracket and on the board; the table then waits for
  // the final. `onShown` runs when the board has shown it.
  void EndOwnQualifier(bool won, bool showBanner, const wire::List<int32_t>& ranks,
                       const wire::List<wire::Text>& roomIds, std::function<void()> onShown);

 private:
  void EndOrdinary(const rules::GameEnd& end);
  void EndOffline(const rules::GameEnd& end);
  void TakeEventResult(const rules::GameEnd& end);

  // --- Tournaments (game_results_tournament.cpp) ---
  void EndWatched(const rules::GameEnd& end);
  void EndWatchedFinal(const rules::GameEnd& end);
  void EndWatchedQualifier(const rules::GameEnd& end);
  void EndFinal(const rules::GameEnd& end);
  void EndOwnFinal(const rules::GameEnd& end, bool isLost);
  void EndQualifier(const rules::GameEnd& end);
  // On the bracket, where the room's seats are decided.
  void MarkRoom(const rules::GameEnd& end, bool animate, bool showDelay, int exceptSeat);
  // In front of the table, and without its HUD.
  void ShowBracketAlone();

  // Shows the result after an ad, where the player sees one.
  void AfterAd(std::function<void()> show);

  GameManager& games_;
};

}  // namespace game
