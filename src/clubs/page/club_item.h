#pragma once

#include <vector>

#include "lobby/table_item.h"

namespace game {

// The lobby's club page: the player's club, or else the ways to get into one.
class ClubItem : public TableItem {
 public:
  void Initialize() override { UpdateUserClub(); }
  void OnClicked_Join();
  void OnClicked_Create();

  void OnCreated() override;

 private:
  enum Tab { kJoin, kCreate };
  void UpdateUserClub();
  void ShowTab(Tab tab);
  // Says so to players who have not come far enough.
  bool IsLocked() const;

  Ref<Object> activityContainer, outside;
  std::vector<Ref<Object>> containers, tabsOn, tabsOff;  // by Tab

 public:
  static constexpr auto scene =
      Scene(Extends<TableItem>, Needs<&ClubItem::activityContainer>, Needs<&ClubItem::outside>,
            Needs<&ClubItem::containers>, Needs<&ClubItem::tabsOn>, Needs<&ClubItem::tabsOff>,
            Tap<&ClubItem::OnClicked_Join>, Tap<&ClubItem::OnClicked_Create>);
};

}  // namespace game
