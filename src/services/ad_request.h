#pragma once

#include <functional>

#include "engine/ref.h"

namespace game {

using namespace engine;

// One advertisement that a player watches for a reward. It is loaded if need be; where there is no
// rewarded one, another takes its place and counts as much. A screen holds one of these and hears
// once how it ended:
//
//   ad_.Ask([this](AdEnd end) { if (end == AdEnd::kEarned) claim_.Begin(...); });
enum class AdEnd {
  kEarned,
  kClosed,  // too early
  kNone,    // there was none, which the player has been told
};
class AdRequest : public Target {
 public:
  void Ask(std::function<void(AdEnd)> ended);
  // Nothing is heard any more, whatever is still shown.
  void Forget();
  // Its screen is left: an ad that has not begun must not come any more.
  void Leave() {
    if (!isShown_) Forget();
  }
  bool IsWaiting() const { return ended_ != nullptr; }

 private:
  void Hear();
  void OnLoaded();
  void OnLoadFailed();
  void OnOpening() { isShown_ = true; }
  void OnEarned() { isEarned_ = true; }
  void OnClosed() { End(isEarned_ ? AdEnd::kEarned : AdEnd::kClosed); }
  void OnOtherLoaded();
  void OnOtherFailed();
  void OnOtherClosed() { End(AdEnd::kEarned); }
  void End(AdEnd end);

  std::function<void(AdEnd)> ended_;
  bool isHearing_ = false;
  bool isShown_ = false, isEarned_ = false;
  bool noRewarded_ = false;
};

}  // namespace game
