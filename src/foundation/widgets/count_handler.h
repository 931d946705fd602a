#pragma once

#include "engine/binding.h"
#include "engine/label.h"

namespace game {

using namespace engine;

// The number on a badge. The badge is hidden while there is nothing to count.
class CountHandler : public Component {
 public:
  void UpdateCount(int value);

 private:
  Ref<Label> count;

 public:
  static constexpr auto scene = Scene(Needs<&CountHandler::count>);
};

}  // namespace game
