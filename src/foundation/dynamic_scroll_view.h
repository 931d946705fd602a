#pragma once

#include <functional>

#include "foundation/pooled_scroll_view.h"

namespace game {

// A list of any length. Unless bottomToTop is off, its first entry stands at the bottom.
//
//   <ScrollView id="friends">
//     <add:DynamicScrollView bottomToTop="false"/>
//     <Box id="scrollContent"/>
//     <Template id="scrollItemTemplate" src="Rows/FriendRow"/>
//   </ScrollView>
class DynamicScrollView : public PooledScrollView {
 public:
  // Hear taps and drags on the list, also those that its rows leave.
  std::function<void(const Touch&)> PointerClickHandler;
  std::function<void(const Touch&)> BeginDragHandler;

  // For loading the next page: scrolled to the last tenth of a list that fills the view.
  bool HasReachedBottom() const;
  // Where the entry is: 0 above the view, 1 below it, otherwise -1. Also -1 for entry -1.
  int GetMyCardPos(int cardPos) const;
  // Brings an entry, counted from 1, to the top of the view.
  void ScrollToCard(int cardPos);

  bool OnTap(const Touch& touch) override;
  bool OnDragBegin(const Touch& touch) override;
  void OnDestroyed() override;

 protected:
  float PointOf(int entry) const override;
  float OpeningPosition() const override;
  bool CountsFromEnd() const override { return bottomToTop; }

 private:
  bool bottomToTop = true;
  // ScrollToCard counts from the top all the same.
  bool scrollToBottom = false;
  // Destroyed together with the list.
  Ref<Object> leftoverObject;

 public:
  static constexpr auto scene = Scene(
      Extends<PooledScrollView>, Setting<&DynamicScrollView::bottomToTop>,
      Setting<&DynamicScrollView::scrollToBottom>, Optional<&DynamicScrollView::leftoverObject>);
};

}  // namespace game
