#pragma once

#include "engine/component.h"

namespace game {

// The column of small buttons at a side of the home page. Only those that have something to show
// take part. Of more than fit, the last ones stay away.
class SideColumn : public engine::Component {
 public:
  void OnLayout() override;
};

}  // namespace game
