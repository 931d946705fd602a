/*
 * Shows a long list with a small window of pooled rows, from firstDataIndex to lastDataIndex.
 * SetData stores the entries, resets the window and has FillSlots take the rows; the other ways to
 * change data or size keep the player's place and then call FollowScroll. Entries that arrive
 * before the view exists wait in scrollData until OnCreated shows them.
 */
#include "foundation/pooled_scroll_view.h"

#include <algorithm>
#include <cmath>

#include "foundation/simple_pool.h"

namespace game {

void PooledScrollView::OnCreated() {
  BaseScrollView::OnCreated();
  // One row to measure; the first entry takes it later.
  if (Ref<BaseScrollItem> row = TakeRow()) {
    Measure(*row);
    The<SimplePool>().Despawn(row->Owner());
  }
  if (!scrollData.IsNull()) SetData(std::move(scrollData));
}

Ref<BaseScrollItem> PooledScrollView::TakeRow() {
  Object* object = The<SimplePool>().Spawn(scrollItemTemplate);
  if (!object) return nullptr;
  object->SetParent(scrollContent.get());
  return object->Get<BaseScrollItem>();
}

void PooledScrollView::SetData(ScrollEntries data) {
  ResetItems();
  scrollData = std::move(data);
  if (!HasInitialized()) return;
  firstDataIndex = 0;
  lastDataIndex = -1;
  // A view of 500 with rows of 100 has room for 5 and 4 to spare, so the window is 0 to 8. It may
  // reach past the entries; FillSlots takes the smaller count.
  if (itemHeight > 0) lastDataIndex = Room() - 1;
  Arrange();
  if (scrollArea) scrollArea->StopMovement();
  openedAt_ = OpeningPosition();
  scrollContent->SetLocalPosition({0, openedAt_});
  FillSlots();
  lastContentCheckPosY = 0;
}

// The view follows the screen's size.
void PooledScrollView::OnLayout() {
  if (activeScrollItems.empty()) return;
  // Few entries stand at the view's edge.
  if (scrollContent->Size().y != std::max(EntriesHeight(), ViewHeight())) Arrange();
  KeepDistance();
  lastDataIndex = std::max(lastDataIndex, firstDataIndex + Room() - 1);
  FillSlots();
  FollowScroll();
}

// Growth moves the content along: when the end goes from 300 to 400, a place of 250 becomes 350,
// still 50 away. When the end shrinks, the place changes only if it would lie beyond it. A list
// whose opening position stays 0 is not moved.
void PooledScrollView::KeepDistance() {
  float end = OpeningPosition();
  float grown = end - std::exchange(openedAt_, end);
  if (grown == 0) return;
  float place = scrollContent->LocalPosition().y + std::max(grown, 0.0f);
  scrollContent->SetLocalPosition({0, std::min(place, end)});
}

void PooledScrollView::RenewData(ScrollEntries data) {
  if (!HasInitialized()) return SetData(std::move(data));
  // Read before SetData, which moves the content to its opening position. Less than half a row
  // away from there counts as being at the start.
  float place = scrollContent->LocalPosition().y;
  bool isAtStart = std::abs(place - OpeningPosition()) < itemHeight / 2;
  SetData(std::move(data));
  if (isAtStart) return;
  float end = std::max(EntriesHeight() - ViewHeight(), 0.0f);
  scrollContent->SetLocalPosition({0, std::clamp(place, 0.0f, end)});
  FollowScroll();
}

void PooledScrollView::AddDataToList(const ScrollEntries& data) {
  // With nothing to keep in place, the new entries are shown as a fresh list.
  if (scrollData.empty()) return SetData(data);
  scrollData.insert(scrollData.end(), data.begin(), data.end());
  if (!HasInitialized()) return;
  Arrange();
  KeepDistance();
  FillSlots();
  FollowScroll();
}

void PooledScrollView::FillSlots() {
  int rows = std::min(lastDataIndex - firstDataIndex + 1, EntryCount());
  while (RowCount() < rows) {
    Ref<BaseScrollItem> row = TakeRow();
    if (!row) return;
    row->Initialise();
    // At the far end the missing rows are those before the window.
    bool behind = firstDataIndex + RowCount() < EntryCount();
    // With 10 entries, a window of 4 to 12 and 6 rows, entry 9 is already shown, so the window
    // becomes 3 to 11 and the new row shows entry 3. Both ends move together, so `rows` stays
    // right, and firstDataIndex cannot fall below 0 because `rows` is at most the number of
    // entries.
    if (!behind) --firstDataIndex, --lastDataIndex;
    activeScrollItems.insert(behind ? activeScrollItems.end() : activeScrollItems.begin(), row);
    ShowEntry(*row, behind ? firstDataIndex + RowCount() - 1 : firstDataIndex);
  }
}

void PooledScrollView::ResetItems() {
  // The list is emptied before the rows go back, so it holds no row that the pool may hand out
  // again.
  for (auto& row : std::exchange(activeScrollItems, {})) {
    if (row) The<SimplePool>().Despawn(row->Owner());
  }
}

}  // namespace game
