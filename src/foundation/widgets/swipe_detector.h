#pragma once

#include <functional>

#include "engine/binding.h"
#include "engine/input.h"

namespace game {

using namespace engine;

// Tells in which direction a finger swipes, anywhere on the screen but on a modal in front. A long
// swipe is told again and again. While it is switched off it detects nothing.
//
//   <add:SwipeDetector onSwipeLeft="OnNextPage" onSwipeRight="OnPreviousPage"/>
class SwipeDetector : public Component {
 public:
  std::function<void()> onSwipeLeft, onSwipeRight, onSwipeUp, onSwipeDown;
  bool detectOnlyAfterRelease = false;
  // For the place where the finger is lifted.
  bool detectOnlyInsideObject = false;
  float SWIPE_THRESHOLD = 20;  // in pixels

  void OnSwipeUp();
  void OnSwipeDown();
  void OnSwipeRight();
  void OnSwipeLeft();

  void OnUpdate() override;

 private:
  void Follow(const Touch& touch);
  void checkSwipe();
  float verticalMove() const;
  float horizontalValMove() const;
  bool IsCoveredAt(Vec2 world) const;
  bool withinObjectBoundary(Vec2 pixels) const;

  // Its own object unless the layout gives another.
  Ref<Object> parentTransform;
  Vec2 fingerDown;  // where the finger is
  Vec2 fingerUp;    // where the swipe began
  bool isMeantForOthers_ = false;

 public:
  static constexpr auto scene =
      Scene(Calls<&SwipeDetector::onSwipeLeft>, Calls<&SwipeDetector::onSwipeRight>,
            Calls<&SwipeDetector::onSwipeUp>, Calls<&SwipeDetector::onSwipeDown>,
            Setting<&SwipeDetector::detectOnlyAfterRelease>,
            Setting<&SwipeDetector::detectOnlyInsideObject>,
            Setting<&SwipeDetector::SWIPE_THRESHOLD>, Optional<&SwipeDetector::parentTransform>);
};

}  // namespace game
