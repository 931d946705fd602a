/*
 * Shows a long list with a few rows, which are moved and refilled as a window over the entries
 * follows the scrolling. Measure takes the row size on which the other steps rely, so it must come
 * before Arrange and before any scrolling is followed. OnUpdate waits until a whole row was
 * scrolled or the lowest row is due; then FollowScroll gets the distance from StepsTo, and
 * UpdateScrollItems shifts the window.
 */
#include "foundation/base_scroll_view.h"

#include <algorithm>
#include <cmath>

#include "foundation/event_manager.h"

namespace game {

void BaseScrollView::OnCreated() {
  viewRect = Owner();
  scrollArea = Owner().Get<ScrollView>();
  if (scrollArea) scrollArea->SetContent(*scrollContent);
  ListenWhileShown("locale-change", this, &BaseScrollView::Translate);
}

void BaseScrollView::Measure(BaseScrollItem& row) {
  row.Initialise();
  itemHeight = row.GetHeight();
  itemWidth = row.GetWidth();
}

void BaseScrollView::Arrange() {
  float height = std::max(EntriesHeight(), ViewHeight());
  scrollContent->SetSize({scrollContent->Size().x, height});
  for (int i = 0; i < EntryCount(); ++i) scrollData[i]->SetScrollPoint({itemWidth / 2, PointOf(i)});
  for (int k = 0; k < RowCount(); ++k) {
    if (activeScrollItems[k]) PlaceRow(*activeScrollItems[k], firstDataIndex + k);
  }
}

void BaseScrollView::PlaceRow(BaseScrollItem& row, int entry) {
  // Not the entry's own point: one that stands in the list twice has only the last.
  row.Owner().SetLocalPosition({itemWidth / 2, PointOf(entry)});
}

void BaseScrollView::ShowEntry(BaseScrollItem& row, int entry) {
  PlaceRow(row, entry);
  row.SetInfo(scrollData[entry]);
}

void BaseScrollView::Translate() {
  for (int k = 0; k < RowCount(); ++k) {
    if (activeScrollItems[k]) activeScrollItems[k]->SetInfo(scrollData[firstDataIndex + k]);
  }
}

void BaseScrollView::OnUpdate() {
  if (!scrollContent || activeScrollItems.empty()) return;
  float offset = std::max(ScrollOffset(), 0.0f);
  if (std::abs(offset - lastContentCheckPosY) >= itemHeight || LacksLowestRow()) FollowScroll();
}

bool BaseScrollView::LacksLowestRow() const {
  if (!CountsFromEnd() || firstDataIndex == 0) return false;
  float hiddenBelow = EntriesHeight() - ScrollOffset() - ViewHeight();
  // With rows 100 high and firstDataIndex at 3, the window is due as soon as less than 300 is
  // hidden below.
  return hiddenBelow < itemHeight * float(firstDataIndex);
}

void BaseScrollView::FollowScroll() {
  if (activeScrollItems.empty()) return;
  float offset = std::max(ScrollOffset(), 0.0f);
  int steps = StepsTo(int(offset / itemHeight));
  UpdateScrollItems(std::abs(steps), steps > 0);
  lastContentCheckPosY = offset;
}

// The window keeps one spare row on the side that was scrolled away. With 20 entries, 8 rows and 5
// rows passed, it should begin at entry 4, or end at entry 16 when counting from the end.
int BaseScrollView::StepsTo(int rowsPassed) const {
  int count = EntryCount(), rows = RowCount();
  if (CountsFromEnd()) {
    int last = count - rowsPassed + 1;
    return (last < rows ? rows - 1 : std::min(last, count - 1)) - lastDataIndex;
  }
  int first = rowsPassed - 1;
  return (first + rows >= count ? count - rows : std::max(first, 0)) - firstDataIndex;
}

void BaseScrollView::UpdateScrollItems(int count, bool append) {
  // With 3 entries and 8 rows StepsTo can ask for 5 steps back. As firstDataIndex is 0 then, this
  // limit makes them none.
  count = std::min(count, append ? EntryCount() - 1 - lastDataIndex : firstDataIndex);
  int step = append ? 1 : -1;
  // A jump of 30 with 8 rows changes just the indices for 22 steps, and the last 8 refill every
  // row.
  for (; count > 0; --count) {
    firstDataIndex += step;
    lastDataIndex += step;
    // After a long jump, only the last steps are seen.
    if (count > RowCount()) continue;
    auto& rows = activeScrollItems;
    // The row that leaves the window at one end is used again at the other, which keeps row k on
    // entry firstDataIndex + k.
    std::rotate(rows.begin(), append ? rows.begin() + 1 : rows.end() - 1, rows.end());
    auto& row = append ? rows.back() : rows.front();
    if (row) ShowEntry(*row, append ? lastDataIndex : firstDataIndex);
  }
}

}  // namespace game
