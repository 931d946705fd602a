/*
 * Fills rows that already stand in the layout and makes none itself. SetData stores the entries,
 * hides all rows, then shows one row for each entry until either runs out. Entries that arrive
 * before the view is ready are kept, and OnCreated hands them to SetData again.
 */
#include "foundation/simple_scroll_view.h"

#include <algorithm>

#include "engine/component_type.h"

namespace game {
namespace {

const Components<SimpleScrollView> components;

}  // namespace

void SimpleScrollView::OnCreated() {
  BaseScrollView::OnCreated();
  if (BaseScrollItem* row = FindRow(0)) Measure(*row);
  if (!scrollData.IsNull()) SetData(std::move(scrollData));
}

BaseScrollItem* SimpleScrollView::FindRow(int index) const {
  std::string name = index == 0 ? itemName : itemName + " (" + std::to_string(index) + ")";
  Object* row = scrollContent->Find(name);
  return row ? row->Get<BaseScrollItem>() : nullptr;
}

void SimpleScrollView::SetData(ScrollEntries data) {
  activeScrollItems.clear();
  scrollData = std::move(data);
  if (!viewRect) return;
  firstDataIndex = 0;
  // Counts rows, not entries: with 6 rows and 4 entries this is 5, and the loop below shows 4.
  lastDataIndex = int(scrollContent->ChildCount()) - 1;
  Arrange();
  if (scrollArea) scrollArea->StopMovement();
  scrollContent->SetLocalPosition({});
  for (size_t i = 0; i < scrollContent->ChildCount(); ++i) scrollContent->Child(i).SetActive(false);
  for (int i = 0; i < std::min(EntryCount(), lastDataIndex + 1); ++i) {
    BaseScrollItem* row = FindRow(i);
    // A gap in the names ends the list: without "row (2)", the rows after it stay hidden.
    if (!row) break;
    row->Initialise();
    activeScrollItems.push_back(row);
    row->Owner().SetActive(true);
    ShowEntry(*row, i);
  }
  lastContentCheckPosY = 0;
}

// After SetData with 6 rows, index 6 gives 1 and indexes 0 to 5 give -1.
int SimpleScrollView::GetMyCardPos(int cardIndex) const {
  if (cardIndex > lastDataIndex) return 1;
  return cardIndex < firstDataIndex ? 0 : -1;
}

}  // namespace game
