#pragma once

#include "engine/component.h"

namespace game {

using namespace engine;

// The column of small buttons at a side of the home page. Only those that have something to show
// take part. Of more than fit, the last ones stay away.
class SideColumn : public Component {
 public:
  void OnLayout() override;
};

}  // namespace game
