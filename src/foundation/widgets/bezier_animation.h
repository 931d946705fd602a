#pragma once

#include "engine/binding.h"

namespace game {

using namespace engine;

// Flies its object along a curve in a second and destroys it there. The four points may move
// meanwhile; when one of them goes, or the object is hidden, the flight ends early.
class BezierAnimation : public Component {
 public:
  float mfRate = 1;  // flights in a second
  float t = 0;       // from 0 to 1
  Ref<Object> p0, p1, p2, target;

  // Starts a flight over; with `animateScale` the object becomes smaller on the way.
  void DoAnim(bool animateScale);
  Vec2 GetPointAtTime(float time) const;

  void OnDisabled() override;

 private:
  Routine Animate(bool animateScale);

  RoutineId flight_ = 0;

 public:
  static constexpr auto scene =
      Scene(Optional<&BezierAnimation::p0>, Optional<&BezierAnimation::p1>,
            Optional<&BezierAnimation::p2>, Optional<&BezierAnimation::target>,
            Tap<&BezierAnimation::DoAnim>);
};

}  // namespace game
