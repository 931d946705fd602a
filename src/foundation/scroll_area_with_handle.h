#pragma once

#include "engine/scroll_view.h"

namespace game {

using namespace engine;

// A scroll view whose scrollbar has a handle of one size, however long the content is.
class ScrollAreaWithHandle : public ScrollView {
 public:
  ScrollAreaWithHandle() { handleSize = 0.17f; }
  void OnCreated() override;
};

}  // namespace game
