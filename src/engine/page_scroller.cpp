/*
 * Shows one page at a time by sliding the content sideways by whole widths of its owner. The
 * layout lines the pages up, and GoTo puts the content at minus the page number times the width,
 * at once or with a tween. A drag moves the content directly from where it was grabbed, and its
 * end picks the page to settle on through GoTo.
 */
#include "engine/page_scroller.h"

#include <algorithm>
#include <cmath>

#include "engine/object.h"
#include "engine/tween.h"
#include "engine/world.h"

namespace engine {
namespace {

constexpr float kSnapSeconds = 0.25f;
// A drag of this part of a page turns it.
constexpr float kTurn = 0.2f;

}  // namespace

Object* PageScroller::Content() const {
  if (Object* content = Owner().Find("content")) return content;
  return Owner().ChildCount() > 0 ? &Owner().Child(0) : nullptr;
}

std::vector<Object*> PageScroller::Pages() const {
  std::vector<Object*> pages;
  Object* content = Content();
  for (size_t i = 0; content && i < content->ChildCount(); ++i) {
    if (content->Child(i).IsActiveSelf()) pages.push_back(&content->Child(i));
  }
  return pages;
}

int PageScroller::PageCount() const { return static_cast<int>(Pages().size()); }

void PageScroller::GoTo(int page, bool animated) {
  Object* content = Content();
  // Without pages both limits are 0, so the page is 0 and not -1.
  page = std::clamp(page, 0, std::max(PageCount() - 1, 0));
  bool turned = page != page_;
  page_ = page;
  if (!content) return;
  float to = -Owner().Size().x * static_cast<float>(page);
  if (animated && IsRunning()) {
    MoveAnchoredX(*content, to, kSnapSeconds);
  } else {
    // A tween still under way would pull the content off again.
    KillTweens(*content);
    content->SetAnchoredPosition({to, content->AnchoredPosition().y});
  }
  // A copy, because the callback may replace onPage while it runs. It comes last, when page and
  // position are already set.
  auto notice = onPage;
  if (turned && notice) notice(page_);
}

void PageScroller::OnLayout() {
  float place = 0;
  for (Object* page : Pages()) {
    // Anchored to all corners with no extra size, each page is as large as the content, and its
    // position only shifts it.
    page->SetAnchors({0, 0}, {1, 1});
    page->SetSizeDelta({});
    page->SetAnchoredPosition({place, 0});
    place += Owner().Size().x;
  }
  // The width or the number of pages may have changed, so the position is worked out again and the
  // page brought back into range.
  GoTo(page_, false);
}

// It may have been between two pages.
void PageScroller::OnDisabled() { GoTo(page_, false); }

bool PageScroller::OnDragBegin(const Touch& touch) {
  Vec2 moved = touch.pixels - touch.startPixels;
  Object* content = Content();
  // A drag that is more vertical than horizontal is refused.
  if (!content || std::abs(moved.x) < std::abs(moved.y)) return false;
  KillTweens(*content);
  grabbed_ = content->AnchoredPosition().x;
  return true;
}

void PageScroller::OnDrag(const Touch& touch) {
  Object* content = Content();
  if (!content) return;
  float units = World::Current()->PixelsPerUnit();
  float to = grabbed_ + (touch.pixels.x - touch.startPixels.x) / units;
  float last = -Owner().Size().x * static_cast<float>(PageCount() - 1);
  // Beyond the first or last page the content follows at 0.4 of the way: pulled 100 units too far,
  // it moves 40.
  if (to > 0) to *= 0.4f;
  if (to < last) to = last + (to - last) * 0.4f;
  content->SetAnchoredPosition({to, content->AnchoredPosition().y});
}

void PageScroller::OnDragEnd(const Touch&) {
  Object* content = Content();
  float width = Owner().Size().x;
  if (!content || width <= 0) return;
  float turned = -content->AnchoredPosition().x / width - static_cast<float>(page_);
  // Whole pages count, and a rest above kTurn counts as one more. From page 1 at width 1000, a
  // position of -1300 is 0.3 pages on, and 0.3 - 0.2 rounds up to 1; at 0.1 the result is 0 and
  // the page slides back.
  int pages = static_cast<int>(std::ceil(std::abs(turned) - kTurn));
  GoTo(page_ + (turned > 0 ? pages : -pages));
}

}  // namespace engine
