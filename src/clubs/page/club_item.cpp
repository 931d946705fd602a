/*
 * Switches the club page between the player's club and the tabs for joining or creating one,
 * following "send-clubupdate" events. Both tabs are closed to players with too little XP.
 */
#include "clubs/page/club_item.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"

namespace game {
namespace {

const Components<ClubItem> components;

}  // namespace

void ClubItem::OnCreated() {
  TableItem::OnCreated();
  ListenWhileShown("send-clubupdate", this, &ClubItem::UpdateUserClub);
}

void ClubItem::UpdateUserClub() {
  bool hasClub = bool(CurrentUser().clubData);
  activityContainer->SetActive(hasClub);
  outside->SetActive(!hasClub);
  // Whoever has no club starts from the join tab, whichever was open before.
  if (!hasClub) ShowTab(kJoin);
}

void ClubItem::ShowTab(Tab tab) {
  // One index runs through all three lists, so tabsOn and tabsOff need an entry for each
  // container.
  for (size_t i = 0; i < containers.size(); ++i) {
    containers[i]->SetActive(i == tab);
    tabsOn[i]->SetActive(i == tab);
    tabsOff[i]->SetActive(i != tab);
  }
}

bool ClubItem::IsLocked() const {
  int needed = CurrentUser().clubMinXPReq;
  // Reaching the limit is enough: with 500 needed, 499 is locked and 500 is not.
  if (CurrentUser().xp >= needed) return false;
  FloatMessage(Localized("CLUB_LOCKED", "LEV_NO",
                         std::to_string(The<ConfigManager>().GetLevelForXp(needed))));
  return true;
}

void ClubItem::OnClicked_Join() {
  if (IsLocked()) return;
  Click();
  ShowTab(kJoin);
}

void ClubItem::OnClicked_Create() {
  if (IsLocked()) return;
  Click();
  ShowTab(kCreate);
}

}  // namespace game
