#pragma once

#include "engine/binding.h"
#include "engine/input.h"

namespace game {

using namespace engine;

// The progress bar of a film. A press on it raises "skip_video" with the place on the bar, in the
// bar's units.
class VideoPlayerProgressBar : public Touchable {
 public:
  void Skip(const Touch& touch);

  void OnEnabled() override;
  bool OnPress(const Touch& touch) override;

 private:
  Ref<Object> imgProgress;
  float totalWidth = 0;   // of the screen
  float playerWidth = 0;  // of the film
  float playerOffset = 0;
  float progressOffset = 0;

 public:
  static constexpr auto scene = Scene(Needs<&VideoPlayerProgressBar::imgProgress>,
                                      Setting<&VideoPlayerProgressBar::totalWidth>,
                                      Setting<&VideoPlayerProgressBar::playerWidth>);
};

}  // namespace game
