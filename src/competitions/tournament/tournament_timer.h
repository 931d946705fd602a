/*
 * Declares a label that counts down to the opening or the close of tournaments, ticking only
 * between OnEnabled and OnDisabled.
 */
#pragma once

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"

namespace game {

using namespace engine;

// When tournaments open or close for this player.
class TournamentTimer : public Component {
 public:
  void OnEnabled() override;
  // The name must match the one that OnEnabled gives to Repeat, or the ticking would go on.
  void OnDisabled() override { CancelRepeat("count"); }

 private:
  void ShowTime();

  Sprite enabledState, disableState;
  Ref<Image> selfImage;
  Ref<Object> tourn_timer;
  Ref<Label> text;

 public:
  static constexpr auto scene =
      Scene(Setting<&TournamentTimer::enabledState>, Setting<&TournamentTimer::disableState>,
            Optional<&TournamentTimer::selfImage>, Needs<&TournamentTimer::tourn_timer>,
            Needs<&TournamentTimer::text>);
};

}  // namespace game
