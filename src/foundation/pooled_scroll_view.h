#pragma once

#include "foundation/base_scroll_view.h"

namespace game {

// The base of lists of any length: they take no more rows from the pool than fit the view, and a
// few to spare.
class PooledScrollView : public BaseScrollView {
 public:
  static constexpr int EXTRA_SAFE_ITEM = 4;

  // Shows other entries, from the start. A list that was never shown keeps them until then.
  void SetData(ScrollEntries data);
  // The same, but who has scrolled away from the start stays where they are.
  void RenewData(ScrollEntries data);
  // Adds entries behind the last one; what the player sees stays where it is.
  void AddDataToList(const ScrollEntries& data);
  // Gives all rows back.
  virtual void ResetItems();
  bool HasInitialized() const { return static_cast<bool>(viewRect); }

  void OnCreated() override;

 protected:
  // Where the content stands when the list was filled.
  virtual float OpeningPosition() const { return 0; }
  // Takes rows from the pool as long as there are both room and entries for them.
  void FillSlots();

  Template scrollItemTemplate;

 private:
  Ref<BaseScrollItem> TakeRow();

 public:
  static constexpr auto scene =
      Scene(Extends<BaseScrollView>, Needs<&PooledScrollView::scrollItemTemplate>);
};

}  // namespace game
