#pragma once

#include <functional>

#include "engine/input.h"

namespace engine {

// A window on a larger content that the player drags. The content is the child "content" or else
// the first child. Layouts give both a pivot at the upper left corner, so that the content's local
// position is the scroll offset.
class ScrollView : public Touchable {
 public:
  std::function<void(Vec2)> onScroll;
  bool horizontal = false;
  bool vertical = true;
  bool inertia = true;

  Object& Content();
  void SetContent(Object& content) { content_ = content; }
  // 1 is the top, 0 the bottom; likewise 0 is the left end and 1 the right. 0 when nothing is
  // hidden.
  Vec2 NormalisedPosition();
  void SetNormalisedPosition(Vec2 position);
  void StopMovement() { velocity_ = {}; }
  // Optional scrollbar: an object whose child "handle" shows the place in the content. The child
  // "scrollbar" unless it is set.
  Ref<Object> scrollbar;
  float handleSize = 0;  // a fraction of the track; 0 follows the content

  void OnCreated() override;
  void OnLateUpdate() override;
  void OnDisabled() override;
  // A drag across its direction goes on to the objects above.
  bool OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnDragEnd(const Touch& touch) override;
  bool OnWheel(float steps) override;

 private:
  // The content's rectangle in the view's own units.
  Rect ContentRect();
  void MoveContent(Vec2 by);
  // How far it is beyond its end; 0 while it is inside.
  Vec2 Excess();
  void Glide(float seconds);
  void ShowScrollbar();

  Ref<Object> content_;
  Vec2 velocity_;
  Vec2 finger_;  // where the finger was, in the view's own units
  Vec2 shown_;   // the content's position that onScroll heard last
  bool dragged_ = false;
};

}  // namespace engine
