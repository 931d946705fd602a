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
  if (itemHeight > 0) {
    lastDataIndex = int(ViewHeight() / itemHeight) + EXTRA_SAFE_ITEM - 1;
  }
  Arrange();
  if (scrollArea) scrollArea->StopMovement();
  scrollContent->SetLocalPosition({0, OpeningPosition()});
  FillSlots();
  lastContentCheckPosY = 0;
}

void PooledScrollView::RenewData(ScrollEntries data) {
  if (!HasInitialized()) return SetData(std::move(data));
  float place = scrollContent->LocalPosition().y;
  bool isAtStart = std::abs(place - OpeningPosition()) < itemHeight / 2;
  SetData(std::move(data));
  if (isAtStart) return;
  float end = std::max(EntriesHeight() - ViewHeight(), 0.0f);
  scrollContent->SetLocalPosition({0, std::clamp(place, 0.0f, end)});
  FollowScroll();
}

void PooledScrollView::AddDataToList(const ScrollEntries& data) {
  if (scrollData.empty()) return SetData(data);
  scrollData.insert(scrollData.end(), data.begin(), data.end());
  if (!HasInitialized()) return;
  float height = scrollContent->Size().y;
  Arrange();
  if (CountsFromEnd()) {
    Vec2 grown{0, scrollContent->Size().y - height};
    scrollContent->SetLocalPosition(scrollContent->LocalPosition() + grown);
  }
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
    if (!behind) --firstDataIndex, --lastDataIndex;
    activeScrollItems.insert(behind ? activeScrollItems.end() : activeScrollItems.begin(), row);
    ShowEntry(*row, behind ? firstDataIndex + RowCount() - 1 : firstDataIndex);
  }
}

void PooledScrollView::ResetItems() {
  for (auto& row : std::exchange(activeScrollItems, {})) {
    if (row) The<SimplePool>().Despawn(row->Owner());
  }
}

}  // namespace game
