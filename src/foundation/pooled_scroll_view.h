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
  // The same, but whoever has scrolled away from the start stays where they are.
  void RenewData(ScrollEntries data);
  // Adds entries behind the last one; what the player sees stays where it is.
  void AddDataToList(const ScrollEntries& data);
  // Gives all rows back.
  virtual void ResetItems();
  bool HasInitialized() const { return static_cast<bool>(viewRect); }

  void OnCreated() override;
  void OnLayout() override;

 protected:
  // Where the content stands when the list was filled.
  virtual float OpeningPosition() const { return 0; }
  // Takes rows from the pool as long as there are both room and entries for them.
  void FillSlots();

  Template scrollItemTemplate;

 private:
  Ref<BaseScrollItem> TakeRow();
  // How many rows the view has room for.
  int Room() const { return int(ViewHeight() / itemHeight) + EXTRA_SAFE_ITEM; }
  // A list that opens at its end stays as far from there, whatever grows.
  void KeepDistance();

  float openedAt_ = 0;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseScrollView>, Needs<&PooledScrollView::scrollItemTemplate>);
};

}  // namespace game
