#pragma once

#include "competitions/place_badge.h"
#include "engine/binding.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_scroll_item.h"
#include "social/avatar_picture.h"
#include "wire/competitions/league.h"

namespace game {

struct LeagueScrollData : BaseScrollData {
  LeagueScrollData(const wire::LeagueData& member, bool myCard) : member(member), myCard(myCard) {}
  wire::LeagueData member;
  bool myCard = false;
};

// The standings as a list shows them.
ScrollEntries LeagueRows();

// A player of the group: place, score, and the league that the place leads to.
class LeagueScrollItem : public BaseScrollItem {
 public:
  void SetInfo(const ScrollEntry& data) override;
  void SetDisplay(const wire::LeagueData& member, bool myCard);
  void SetZone(int zone);
  void OpenProfile();

  std::function<void()> onTap;  // instead of the profile
  void OnOpenTooltip();

 private:
  Ref<AnyLangSupport> displayName;
  Ref<Label> earning;
  Ref<PlaceBadge> place;
  Ref<Image> arrow, nextLeague;
  Ref<Object> selfOutline;
  Ref<AvatarPicture> avatar;
  wire::LeagueData member_;

 public:
  static constexpr auto scene =
      Scene(Needs<&LeagueScrollItem::displayName>, Needs<&LeagueScrollItem::earning>,
            Needs<&LeagueScrollItem::place>, Needs<&LeagueScrollItem::arrow>,
            Needs<&LeagueScrollItem::nextLeague>, Needs<&LeagueScrollItem::selfOutline>,
            Needs<&LeagueScrollItem::avatar>, Tap<&LeagueScrollItem::OpenProfile>,
            Tap<&LeagueScrollItem::OnOpenTooltip>);
};

}  // namespace game
