/*
 * Declares a leaderboard row that is filled through the generic scroll item interface. The row has
 * two looks, free and filled, and SetInfo switches between them, so one item can be filled again
 * with another row.
 */
#pragma once

#include <functional>

#include "competitions/lb_event/lb_event_data.h"
#include "competitions/lb_event/rank_prize.h"
#include "competitions/place_badge.h"
#include "engine/binding.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_scroll_item.h"
#include "social/avatar_picture.h"

namespace game {

// A place of an event's leaderboard, taken or still free.
class LbEventMemberScrollItem : public BaseScrollItem {
 public:
  void SetInfo(const ScrollEntry& data) override;
  void OnClickBtn();

  // When set, it runs before the user id is looked at, so it also works on a row without a player.
  std::function<void()> onTap;  // instead of the profile

 private:
  Ref<PlaceBadge> place;
  Ref<Object> selfOutline, emptyPlace, filledPlace;
  Ref<AnyLangSupport> memberName;
  Ref<Label> score;
  Ref<Image> trophy;
  Ref<AvatarPicture> avatar;
  Ref<RankPrize> prize;
  // Comes from the latest SetInfo. While it is empty, a tap does nothing unless onTap is set.
  std::string userId_;

 public:
  static constexpr auto scene = Scene(
      Needs<&LbEventMemberScrollItem::place>, Needs<&LbEventMemberScrollItem::selfOutline>,
      Needs<&LbEventMemberScrollItem::emptyPlace>, Needs<&LbEventMemberScrollItem::filledPlace>,
      Needs<&LbEventMemberScrollItem::memberName>, Needs<&LbEventMemberScrollItem::score>,
      Needs<&LbEventMemberScrollItem::trophy>, Needs<&LbEventMemberScrollItem::avatar>,
      Needs<&LbEventMemberScrollItem::prize>, Tap<&LbEventMemberScrollItem::OnClickBtn>);
};

}  // namespace game
