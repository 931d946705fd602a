/*
 * Turns the group's standings into list rows and draws one row. LeagueRows wraps the members held
 * by LeagueManager, and SetInfo unwraps such an entry and passes it to SetDisplay, which other
 * screens can also call directly. The row keeps the member it shows, because the tap and tooltip
 * handlers need it later.
 */
#include "competitions/league/league_scroll_item.h"

#include "account/user_manager.h"
#include "competitions/league_manager.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/number_formatter.h"
#include "social/profile/open_profile.h"

namespace game {
namespace {

const Components<LeagueScrollItem> components;

constexpr size_t kLongestName = 7;

}  // namespace

ScrollEntries LeagueRows() {
  ScrollEntries rows = {};
  for (const auto& member : The<LeagueManager>().GetMembers()) {
    // The list holds boxes that can be empty; those give no row.
    if (!member) continue;
    bool isOwn = member->userId == CurrentUser().id;
    // The row data holds its own copy of the member, so it does not depend on the manager's list
    // staying as it is.
    rows.push_back(std::make_shared<LeagueScrollData>(*member, isOwn));
  }
  return rows;
}

void LeagueScrollItem::SetInfo(const ScrollEntry& data) {
  // The cast is unchecked, so the list may hand this item nothing but LeagueScrollData.
  const auto& row = static_cast<const LeagueScrollData&>(*data);
  SetDisplay(row.member, row.myCard);
}

void LeagueScrollItem::SetDisplay(const wire::LeagueData& member, bool myCard) {
  member_ = member;
  displayName->SetLangText(characters::First(member.name, kLongestName));
  earning->SetText(NumberFormatter::ToSimpleK(double(member.score)));
  place->Show(member.rank);
  selfOutline->SetActive(myCard);
  SetZone(member.movement);
  avatar->SetAvatarId(member.avatarId);
}

void LeagueScrollItem::SetZone(int zone) {
  // The badge is worked out from the player's own league, which fits because the rows are members
  // of that same group.
  nextLeague->SetSprite(The<LeagueManager>().GetLeagueZone(zone));
  // Zone 0 means staying, so the arrow is hidden and the sprite chosen next does not matter.
  arrow->Owner().SetActive(zone != 0);
  arrow->SetSprite(zone == 1 ? "Sprites/look/promote" : "Sprites/look/demote");
}

void LeagueScrollItem::OpenProfile() {
  if (onTap) return onTap();
  OpenProfileOf({.userId = member_.userId});
}

void LeagueScrollItem::OnOpenTooltip() {
  Raise("league-tooltip-open",
        EventLeagueTooltip{.score = member_.score, .worldPos = earning->Owner().Position()});
}

}  // namespace game
