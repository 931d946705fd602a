/*
 * Moves a content object inside its view by drag, wheel or call. A drag shifts the content with
 * the finger and measures its speed; once it is let go, each late update glides on at that speed
 * or pulls the content back from beyond its end. Moves go through MoveContent, which drops a
 * direction that is switched off. The late update compares the position with the one last
 * reported, so several moves in a frame give one notice.
 */
#include "engine/scroll_view.h"

#include <algorithm>
#include <cmath>

#include "engine/object.h"
#include "engine/world.h"

namespace engine {
namespace {

// What is left of the speed after a second.
constexpr float kGlide = 0.135f;
// How fast it comes back from beyond its end, per second.
constexpr float kReturn = 12;
constexpr float kStandstill = 8;
constexpr float kWheelStep = 90;

}  // namespace

void ScrollView::OnCreated() {
  if (!scrollbar) scrollbar = Owner().Find("scrollbar");
  // With this the starting position gives no notice.
  shown_ = Content().LocalPosition();
}

Object& ScrollView::Content() {
  if (!content_) content_ = Owner().Find("content");
  if (!content_ && Owner().ChildCount() > 0) content_ = Owner().Child(0);
  if (!content_) content_ = Owner().AddChild("content");
  return *content_;
}

Rect ScrollView::ContentRect() {
  Rect rect = Content().LocalRect();
  return {Content().LocalPosition() + rect.min * Content().Scale(), rect.size * Content().Scale()};
}

Vec2 ScrollView::NormalisedPosition() {
  Rect view = Owner().LocalRect(), content = ContentRect();
  Vec2 hidden = content.size - view.size;
  Vec2 before = view.min - content.min;
  // A view from -100 to 0 and a content from -300 to 0 give 200 / 200 = 1, the top. The result
  // leaves the range 0 to 1 while the content is beyond its end.
  return {hidden.x > 0 ? before.x / hidden.x : 0, hidden.y > 0 ? before.y / hidden.y : 0};
}

void ScrollView::SetNormalisedPosition(Vec2 position) {
  Rect view = Owner().LocalRect(), content = ContentRect();
  Vec2 hidden = content.size - view.size;
  Vec2 to = view.min - position * Vec2{std::max(hidden.x, 0.0f), std::max(hidden.y, 0.0f)};
  // What fits whole stays at the top.
  if (hidden.y <= 0) to.y = view.Max().y - content.size.y;
  StopMovement();
  MoveContent(to - content.min);
}

void ScrollView::MoveContent(Vec2 by) {
  if (!horizontal) by.x = 0;
  if (!vertical) by.y = 0;
  if (by != Vec2()) Content().SetLocalPosition(Content().LocalPosition() + by);
}

// The sign tells the side, and moving by the negative brings the content back: a view from -100 to
// 0 and a content from -300 to -20 give -20 for y.
Vec2 ScrollView::Excess() {
  Rect view = Owner().LocalRect(), content = ContentRect();
  Vec2 excess;
  // A small content rests at the left and at the top.
  if (content.min.x > view.min.x || content.size.x <= view.size.x) {
    excess.x = content.min.x - view.min.x;
  } else {
    excess.x = std::min(content.Max().x - view.Max().x, 0.0f);
  }
  if (content.Max().y < view.Max().y || content.size.y <= view.size.y) {
    excess.y = content.Max().y - view.Max().y;
  } else {
    excess.y = std::max(content.min.y - view.min.y, 0.0f);
  }
  return {horizontal ? excess.x : 0, vertical ? excess.y : 0};
}

bool ScrollView::OnDragBegin(const Touch& touch) {
  Vec2 moved = touch.pixels - touch.startPixels;
  bool mine = std::abs(moved.x) > std::abs(moved.y) ? horizontal : vertical;
  if (!mine) return false;
  dragged_ = true;
  finger_ = Owner().ToLocal(touch.world);
  velocity_ = {};
  return true;
}

void ScrollView::OnDrag(const Touch& touch) {
  if (!dragged_) return;
  Vec2 finger = Owner().ToLocal(touch.world);
  Vec2 by = finger - finger_;
  finger_ = finger;
  Vec2 excess = Excess();
  // Beyond its end it follows ever less.
  Vec2 size = Owner().Size();
  // Only a pull further out is slowed. In a view 200 wide and 30 beyond the end, 10 units shrink
  // to 4; from 110 beyond, nothing moves.
  if (by.x * excess.x > 0) by.x *= std::max(0.0f, 0.55f - std::abs(excess.x) / size.x);
  if (by.y * excess.y > 0) by.y *= std::max(0.0f, 0.55f - std::abs(excess.y) / size.y);
  MoveContent(by);
  float seconds = World::Current()->Delta();
  // At 60 frames a second the newest speed counts for a third, so one uneven frame does not decide
  // the glide.
  if (seconds > 0) velocity_ = Lerp(velocity_, by / seconds, std::min(1.0f, seconds * 20));
}

void ScrollView::OnDragEnd(const Touch&) {
  dragged_ = false;
  if (!inertia) StopMovement();
}

void ScrollView::OnDisabled() {
  // A drag still marked here would keep Glide from running once the view is enabled again.
  dragged_ = false;
  StopMovement();
}

bool ScrollView::OnWheel(float steps) {
  if (!vertical) return false;
  StopMovement();
  MoveContent({0, -steps * kWheelStep});
  MoveContent(-Excess());
  return true;
}

void ScrollView::OnLateUpdate() {
  World& world = *World::Current();
  if (!dragged_ && velocity_ != Vec2()) {
    for (const Touch& touch : world.input->Touches()) {
      if (touch.phase == Touch::kBegan && Owner().Covers(touch.world)) StopMovement();
    }
  }
  if (!dragged_) Glide(world.Delta());
  ShowScrollbar();
  Vec2 position = Content().LocalPosition();
  if (position == shown_) return;
  shown_ = position;
  // A copy, since the handler may replace onScroll or destroy the view while it runs.
  auto notice = onScroll;
  if (notice) notice(NormalisedPosition());
}

void ScrollView::Glide(float seconds) {
  Vec2 excess = Excess();
  auto move = [&](float& speed, float beyond) {
    if (std::abs(beyond) > 0.01f) {
      speed = 0;
      // At 60 frames a second this goes back 18 percent of the way per frame, and the exponent
      // keeps the pace the same at other rates. The last half unit goes in one step.
      return std::abs(beyond) < 0.5f ? -beyond : -beyond * (1 - std::exp(-kReturn * seconds));
    }
    speed *= std::pow(kGlide, seconds);
    if (std::abs(speed) < kStandstill) speed = 0;
    return speed * seconds;
  };
  MoveContent({move(velocity_.x, excess.x), move(velocity_.y, excess.y)});
}

void ScrollView::ShowScrollbar() {
  Object* handle = scrollbar ? scrollbar->Find("handle") : nullptr;
  if (!handle) return;
  float content = ContentRect().size.y;
  float size = handleSize > 0 ? handleSize : content > 0 ? Owner().Size().y / content : 1;
  size = std::min(size, 1.0f);
  // A view of 200 on a content of 800 gives a handle of 0.25; at position 0.5 its anchors are
  // 0.375 and 0.625.
  float low = std::clamp(NormalisedPosition().y, 0.0f, 1.0f) * (1 - size);
  handle->SetAnchors({handle->AnchorMin().x, low}, {handle->AnchorMax().x, low + size});
}

}  // namespace engine
