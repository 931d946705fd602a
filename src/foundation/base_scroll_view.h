#pragma once

#include <vector>

#include "engine/scroll_view.h"
#include "foundation/base_scroll_item.h"

namespace game {

// What all lists share. A few rows show a window of the entries: row k shows entry
// firstDataIndex + k and stands at its point. The window follows the scrolling.
//
// A list is added to a ScrollView; all its rows have the same height. Rows hang on the vertical
// centre of the content, as a row does whose layout says nothing else.
class BaseScrollView : public Touchable {
 public:
  const ScrollEntries& GetScrollData() const { return scrollData; }
  const std::vector<Ref<BaseScrollItem>>& GetScrollItems() const { return activeScrollItems; }

  void OnCreated() override;
  void OnUpdate() override;

 protected:
  // How far the content was scrolled from where it opens, or from its top.
  virtual float ScrollOffset() const { return scrollContent->LocalPosition().y; }
  // The height of the point of an entry.
  virtual float PointOf(int entry) const = 0;
  // Whether scrolling on leads to earlier entries.
  virtual bool CountsFromEnd() const { return false; }

  int EntryCount() const { return static_cast<int>(scrollData.size()); }
  int RowCount() const { return static_cast<int>(activeScrollItems.size()); }
  float ViewHeight() const { return viewRect->Size().y; }
  // With the free room behind the last one.
  float EntriesHeight() const { return itemHeight * static_cast<float>(EntryCount()) + endSpace; }

  void Measure(BaseScrollItem& row);
  // Sizes the content, gives every entry its point, and puts the rows there.
  void Arrange();
  void PlaceRow(BaseScrollItem& row, int entry);
  void ShowEntry(BaseScrollItem& row, int entry);
  // Rows put their texts together, so they tell everything again in another language.
  void Translate();
  // Moves the window to where the content stands.
  void FollowScroll();
  // Moves the window on (append) or back, at most to the end of the entries.
  void UpdateScrollItems(int count, bool append);

  Ref<Object> scrollContent;
  Ref<ScrollView> scrollArea;
  Ref<Object> viewRect;
  ScrollEntries scrollData;
  std::vector<Ref<BaseScrollItem>> activeScrollItems;
  float lastContentCheckPosY = 0;
  float itemHeight = 0;
  float itemWidth = 0;
  // Where the view's lower edge lies under a fade, the last entry can be scrolled out of it.
  float endSpace = 0;
  // The window. It is as long as the list has room for rows, even when there are fewer entries.
  int firstDataIndex = 0;
  int lastDataIndex = -1;

 private:
  // A list that counts from its end keeps its spare rows above the view, so the window can be due
  // before a whole row was scrolled.
  bool LacksLowestRow() const;
  // How far the window must move when so many rows were scrolled away.
  int StepsTo(int rowsPassed) const;

 public:
  static constexpr auto scene =
      Scene(Needs<&BaseScrollView::scrollContent>, Setting<&BaseScrollView::endSpace>);
};

}  // namespace game
