#pragma once

#include <functional>
#include <string>

#include "engine/component.h"
#include "engine/object.h"
#include "engine/template.h"

namespace game {

using namespace engine;

// Sends several copies of a template from one place to another, one shortly after the other.
class AnimateCopies : public Component {
 public:
  // The template has a BezierAnimation. The copies go below the scene's object `parentName`. The
  // callback comes a second after the last one has started, unless this is gone by then.
  void StartSwapAnimation(Object& startPoint, Object& targetPoint, int count,
                          const Template& source, std::string parentName,
                          std::function<void()> callback);

 private:
  int copyCount = 0;
  Template template_;
};

}  // namespace game
