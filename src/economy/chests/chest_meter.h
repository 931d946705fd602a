#pragma once

#include "engine/binding.h"
#include "engine/image.h"

namespace game {

using namespace engine;

// A bar that fills on the way to the next chest.
class ChestMeter : public Component {
 public:
  void SetFilled(int end, int max);
  // Moves there.
  void DoFilling(int end, int max);

 private:
  Ref<Image> topmeter;

 public:
  static constexpr auto scene = Scene(Needs<&ChestMeter::topmeter>);
};

}  // namespace game
