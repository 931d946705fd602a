#pragma once

#include <functional>
#include <vector>

#include "engine/input.h"

namespace engine {

// Pages side by side that snap into place. Every child of the content that is shown is a page; the
// content is the child "content" or else the first child. Whoever shows or hides a page asks for a
// new layout.
class PageScroller : public Touchable {
 public:
  std::function<void(int)> onPage;

  int Page() const { return page_; }
  int PageCount() const;
  void GoTo(int page, bool animated = true);

  void OnLayout() override;
  void OnDisabled() override;
  bool OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnDragEnd(const Touch& touch) override;

 private:
  Object* Content() const;
  std::vector<Object*> Pages() const;
  int page_ = 0;
  float grabbed_ = 0;  // the content's position when the drag began
};

}  // namespace engine
