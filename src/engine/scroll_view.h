#pragma once

#include <functional>

#include "engine/input.h"

namespace engine {

// A window on a larger content that the player drags. The content is the child "content", or the
// object that the layout names; its local position is the scroll offset.
class ScrollView : public Touchable {
 public:
  std::function<void(Vec2)> onScroll;
  bool horizontal = false;
  bool vertical = true;
  bool inertia = true;

  Object& Content() const { return *content_; }
  void SetContent(Object& content) { content_ = content; }
  // 1 is the top, 0 the bottom; likewise 0 is the left end and 1 the right.
  Vec2 NormalisedPosition() const;
  void SetNormalisedPosition(Vec2 position);
  void StopMovement() { velocity_ = {}; }
  Vec2 Velocity() const { return velocity_; }
  bool IsDragged() const { return dragged_; }
  // Optional scrollbar: an object whose child "handle" shows the place in the content.
  Ref<Object> scrollbar;
  float handleSize = 0;  // a fraction of the track; 0 follows the content

  void OnCreated() override;
  void OnLateUpdate() override;
  bool OnPress(const Touch& touch) override;
  bool OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnDragEnd(const Touch& touch) override;

 private:
  Ref<Object> content_;
  Vec2 velocity_;
  bool dragged_ = false;
};

// Pages side by side that snap into place. Every child of the content is a page.
class PageScroller : public Touchable {
 public:
  std::function<void(int)> onPage;

  int Page() const { return page_; }
  int PageCount() const;
  void GoTo(int page, bool animated = true);

  void OnCreated() override;
  void OnLayout() override;
  bool OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnDragEnd(const Touch& touch) override;

 private:
  Ref<Object> content_;
  int page_ = 0;
};

}  // namespace engine
