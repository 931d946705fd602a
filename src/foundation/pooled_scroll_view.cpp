#include "foundation/pooled_scroll_view.h"

#include <algorithm>

#include "foundation/simple_pool.h"

namespace game {

void PooledScrollView::OnCreated() {
  BaseScrollView::OnCreated();
  // One row to measure; the first entry takes it later.
  if (Ref<BaseScrollItem> row = TakeRow()) {
    Measure(*row);
    SimplePool::Instance()->Despawn(row->Owner());
  }
}

Ref<BaseScrollItem> PooledScrollView::TakeRow() {
  auto* pool = SimplePool::Instance();
  Object* object = pool ? pool->Spawn(scrollItemTemplate) : nullptr;
  if (!object) return nullptr;
  object->SetParent(scrollContent.get());
  return object->Get<BaseScrollItem>();
}

void PooledScrollView::SetData(ScrollEntries data) {
  if (!HasInitialized()) return;
  ResetItems();
  scrollData = std::move(data);
  firstDataIndex = 0;
  lastDataIndex = -1;
  if (itemHeight > 0) {
    lastDataIndex = static_cast<int>(ViewHeight() / itemHeight) + EXTRA_SAFE_ITEM - 1;
  }
  Arrange();
  if (scrollArea) scrollArea->StopMovement();
  scrollContent->SetLocalPosition({0, OpeningPosition()});
  FillSlots();
  lastContentCheckPosY = 0;
}

void PooledScrollView::AddDataToList(const ScrollEntries& data) {
  if (scrollData.empty()) return SetData(data);
  scrollData.insert(scrollData.end(), data.begin(), data.end());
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
  auto* pool = SimplePool::Instance();
  for (auto& row : std::exchange(activeScrollItems, {})) {
    if (row && pool) pool->Despawn(row->Owner());
  }
}

}  // namespace game
