/*
 * Fills one leaderboard row from its data and reacts to a tap on it. SetInfo remembers the user id
 * that OnClickBtn later needs to open a profile.
 */
#include "competitions/lb_event/lb_event_member_scroll_item.h"

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/locale_manager.h"
#include "foundation/number_formatter.h"
#include "net/modals.h"
#include "social/profile/open_profile.h"

namespace game {
namespace {

const Components<LbEventMemberScrollItem> components;

}  // namespace

void LbEventMemberScrollItem::SetInfo(const ScrollEntry& data) {
  // The cast is unchecked, so data must be non-null and point to an LbEventMemberData.
  const auto& row = static_cast<const LbEventMemberData&>(*data);
  userId_ = row.member.userID;
  place->Show(row.member.rank);
  prize->Show(row.rewards);
  selfOutline->SetActive(!row.IsFree() && userId_ == CurrentUser().id);
  emptyPlace->SetActive(row.IsFree());
  filledPlace->SetActive(!row.IsFree());
  // A free place still shows its rank and prize. The texts and pictures below keep their old
  // values, which belong to the filled state just switched off.
  if (row.IsFree()) return;
  memberName->SetLangText(row.member.name);
  int points = row.member.score;
  score->SetText(points == 1 ? Localized("POINTS_ONE")
                             : Localized("POINTS", "VAL", NumberFormatter::ToSimpleK(points)));
  avatar->SetAvatarId(row.member.avatarID);
  // Only Kill has a trophy of its own here; Goal shares the one of Win.
  trophy->SetSprite(
      KindPicture(row.winType == wire::WinType::Kill ? row.winType : wire::WinType::Win));
}

void LbEventMemberScrollItem::OnClickBtn() {
  if (onTap) return onTap();
  // The empty id is tested first, so such a row does not even reach the network check.
  if (userId_.empty() || modals::CanShowNetworkError(true)) return;
  OpenProfileOf({.userId = userId_});
}

}  // namespace game
