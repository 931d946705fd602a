#pragma once

#include "engine/binding.h"

namespace game {

using namespace engine;

// Sounds that animations call by name.
class RevealSound : public Component {
 public:
  // Something good was turned over.
  void PlayFound();
  // The sound that lies on the object above.
  void PlayAbove();

  static constexpr auto scene = Scene(Tap<&RevealSound::PlayFound>, Tap<&RevealSound::PlayAbove>);
};

}  // namespace game
