#pragma once

#include "engine/binding.h"
#include "foundation/base_scroll_data.h"

namespace game {

using namespace engine;

// The base of the rows of a list. A row shows one entry after the other while the player scrolls.
class BaseScrollItem : public Component {
 public:
  virtual float GetHeight() { return Owner().Size().y; }
  virtual float GetWidth() { return Owner().Size().x; }
  virtual void SetInfo(const ScrollEntry& data) = 0;
  // Prepares its parts, each time that a list takes the row into use.
  virtual void Initialise() {}
};

}  // namespace game
