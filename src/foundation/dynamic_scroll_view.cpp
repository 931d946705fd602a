/*
 * Places the entries of a pooled list, scrolls to one of them and tells which are in view. All of
 * this is computed from itemHeight, the height of the entries together and that of the view. With
 * bottomToTop the count turns round, so entry 0 stands lowest and the list opens scrolled to its
 * end.
 */
#include "foundation/dynamic_scroll_view.h"

#include <algorithm>
#include <cmath>

#include "engine/component_type.h"
#include "engine/tween.h"

namespace game {
namespace {

const Components<DynamicScrollView> components;

constexpr float kScrollSeconds = 0.2f;
constexpr float kNearBottom = 0.1f;

}  // namespace

// With rows of 100, three entries and a view of 500, entry 0 has its middle at 50 - 500 = -450, or
// at -50 when bottomToTop is off.
float DynamicScrollView::PointOf(int entry) const {
  float middle = itemHeight * (float(entry) + 0.5f);
  return bottomToTop ? middle - std::max(EntriesHeight(), ViewHeight()) : -middle;
}

float DynamicScrollView::OpeningPosition() const {
  return bottomToTop ? std::max(EntriesHeight() - ViewHeight(), 0.0f) : 0;
}

bool DynamicScrollView::HasReachedBottom() const {
  return !scrollData.empty() && scrollArea && EntriesHeight() >= ViewHeight() &&
         scrollArea->NormalisedPosition().y <= kNearBottom;
}

// With rows of 100, a view of 400 and the content at 250, first is 3 and visible 4: entry 2,
// though only cut by the edge, gives 0, entries 3 to 6 give -1, and 7 gives 1.
int DynamicScrollView::GetMyCardPos(int cardPos) const {
  if (cardPos == -1 || itemHeight <= 0) return -1;
  int first = int(std::ceil(scrollContent->LocalPosition().y / itemHeight));
  int visible = int(std::ceil(ViewHeight() / itemHeight));
  if (first > cardPos) return 0;
  return first + visible <= cardPos ? 1 : -1;
}

void DynamicScrollView::ScrollToCard(int cardPos) {
  if (!HasInitialized()) return;
  float above = itemHeight * float(std::clamp(cardPos, 0, EntryCount()) - 1);
  bool fromTop = !bottomToTop || scrollToBottom;
  float end = std::max(EntriesHeight() - ViewHeight(), 0.0f);
  float target = fromTop ? std::clamp(above, 0.0f, end) : scrollContent->Size().y - above;
  if (scrollArea) scrollArea->StopMovement();
  MoveLocalY(*scrollContent, target, kScrollSeconds);
}

bool DynamicScrollView::OnTap(const Touch& touch) {
  if (PointerClickHandler) PointerClickHandler(touch);
  return static_cast<bool>(PointerClickHandler);
}

bool DynamicScrollView::OnDragBegin(const Touch& touch) {
  if (BeginDragHandler) BeginDragHandler(touch);
  // The scroll view takes it.
  return false;
}

void DynamicScrollView::OnDestroyed() {
  if (leftoverObject) leftoverObject->Destroy();
}

}  // namespace game
