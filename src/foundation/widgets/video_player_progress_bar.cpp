/*
 * Turns a press into a place on the film's bar: the share of the screen times the total width,
 * less two offsets worked out on enabling.
 */
#include "foundation/widgets/video_player_progress_bar.h"

#include <cmath>

#include "engine/component_type.h"
#include "foundation/event_manager.h"

namespace game {
namespace {

const Components<VideoPlayerProgressBar> components;

}  // namespace

void VideoPlayerProgressBar::OnEnabled() {
  // The margin beside a centred film: widths of 1000 and 600 give 200.
  playerOffset = (totalWidth - playerWidth) / 2;
  progressOffset = playerWidth / 2 - std::abs(imgProgress->LocalPosition().x);
}

bool VideoPlayerProgressBar::OnPress(const Touch& touch) {
  Skip(touch);
  return true;
}

void VideoPlayerProgressBar::Skip(const Touch& touch) {
  float onScreen = touch.pixels.x / World::Current()->ScreenPixels().x;
  Raise("skip_video", int(onScreen * totalWidth - playerOffset - progressOffset));
}

}  // namespace game
