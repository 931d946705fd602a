#pragma once

#include "engine/binding.h"
#include "engine/label.h"

namespace game {

using namespace engine;

// The number on a badge. The badge is hidden while there is nothing to count.
class CountHandler : public Component {
 public:
  void UpdateCount(int value);

  void OnCreated() override;

 private:
  Ref<Label> count;
  // Begins with the number of friends online.
  bool onlineCount = false;

 public:
  static constexpr auto scene =
      Scene(Needs<&CountHandler::count>, Setting<&CountHandler::onlineCount>);
};

}  // namespace game
