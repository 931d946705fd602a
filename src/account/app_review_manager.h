#pragma once

#include <array>
#include <cstdint>

#include "foundation/singleton.h"

namespace game {

// Asks players who have just won to rate the game: a few times, with growing pauses.
class AppReviewManager : public Singleton<AppReviewManager> {
 public:
  // Both come from the server, see wire::AppReview. Does everything in its first step.
  Routine CheckAndShowReviewPopup(int popupType, int frequencyType);
  // The store's own prompt for type 0, otherwise the game's dialog.
  void ShowPopup(int popupType);
  // Whether the store's prompt was long enough ago to ask for the time with this number.
  bool CanShowPopup(int freqIndex) const;
  void LaunchInAppReview();

 private:
  void OnPrepared(bool ready);

  // The pause before each time, in units of 5 minutes.
  static constexpr std::array<int64_t, 6> intervals{0, 1, 2, 3, 7, 15};
  bool isPreparing_ = false;
};

}  // namespace game
