/*
 * Turns touches into calls of four direction listeners. Each update passes the touches to Follow,
 * which records where a finger began and where it is; checkSwipe compares the two points and picks
 * a direction.
 */
#include "foundation/widgets/swipe_detector.h"

#include <cmath>

#include "engine/component_type.h"
#include "engine/world.h"
#include "foundation/base_modal.h"

namespace game {
namespace {

const Components<SwipeDetector> components;

void Notify(const std::function<void()>& listener) {
  // A direction may have no listener, and calling an empty function would throw.
  if (listener) listener();
}

}  // namespace

void SwipeDetector::OnSwipeUp() { Notify(onSwipeUp); }
void SwipeDetector::OnSwipeDown() { Notify(onSwipeDown); }
void SwipeDetector::OnSwipeRight() { Notify(onSwipeRight); }
void SwipeDetector::OnSwipeLeft() { Notify(onSwipeLeft); }

void SwipeDetector::OnUpdate() {
  for (const Touch& touch : World::Current()->input->Touches()) Follow(touch);
}

void SwipeDetector::Follow(const Touch& touch) {
  if (touch.phase == Touch::kBegan) {
    fingerUp = fingerDown = touch.pixels;
    // Decided once for the whole touch, so a finger that slides off a modal in front starts no
    // swipe.
    isMeantForOthers_ = IsCoveredAt(touch.world);
  } else if (isMeantForOthers_) {
    return;
  } else if (touch.phase == Touch::kMoved && !detectOnlyAfterRelease) {
    fingerDown = touch.pixels;
    checkSwipe();
  } else if (touch.phase == Touch::kEnded) {
    fingerDown = touch.pixels;
    if (!detectOnlyInsideObject || withinObjectBoundary(touch.pixels)) checkSwipe();
  }
}

bool SwipeDetector::IsCoveredAt(Vec2 world) const {
  const Object* touched = World::Current()->input->At(world);
  // Without a modal on either side both are null and count as the same, so the touch is followed.
  return touched && touched->GetInParents<BaseModal>() != Owner().GetInParents<BaseModal>();
}

void SwipeDetector::checkSwipe() {
  float vertical = verticalMove(), horizontal = horizontalValMove();
  // One axis must pass the threshold and beat the other: 30 pixels right and 10 up is a swipe
  // right, while 30 each way is none.
  if (vertical > SWIPE_THRESHOLD && vertical > horizontal) {
    fingerDown.y > fingerUp.y ? OnSwipeUp() : OnSwipeDown();
  } else if (horizontal > SWIPE_THRESHOLD && horizontal > vertical) {
    fingerDown.x > fingerUp.x ? OnSwipeRight() : OnSwipeLeft();
  } else {
    return;
  }
  // Measures the next swipe from here, so a drag in two steps of 25 pixels is told twice, and
  // lifting the finger there adds no third.
  fingerUp = fingerDown;
}

float SwipeDetector::verticalMove() const { return std::abs(fingerDown.y - fingerUp.y); }

float SwipeDetector::horizontalValMove() const { return std::abs(fingerDown.x - fingerUp.x); }

bool SwipeDetector::withinObjectBoundary(Vec2 pixels) const {
  const Object& bounds = parentTransform ? *parentTransform : Owner();
  return bounds.Covers(World::Current()->PixelsToWorld(pixels));
}

}  // namespace game
