/*
 * Fills one place of the table from a club's data or marks it as free, and opens the club's
 * profile on a tap. SetInfo can be called again with another club, so it resets what the last one
 * left.
 */
#include "clubs/league/club_league_scroll_item.h"

#include "account/user_manager.h"
#include "clubs/modals.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/number_formatter.h"
#include "wire/competitions/club_league.h"

namespace game {
namespace {

const Components<ClubLeagueScrollItem> components;

}  // namespace

void ClubLeagueScrollItem::SetInfo(const wire::ClubLeagueData* club, int place) {
  const auto& membership = CurrentUser().clubData;
  // An empty code marks a free place, and OpenProfile then opens nothing.
  clubCode_ = club ? club->clubCode : wire::Text();
  own->SetActive(club && membership && membership->clubCode == clubCode_);
  for (auto& part : content) part->SetActive(club);
  if (rank) rank->SetText(std::to_string(place + 1));
  // Zone marks go off first, as the row may have shown another club.
  for (auto& zone : zones) zone->SetActive(false);
  if (!club) {
    clubName->SetTag("NONE");
    return points->SetText("0");
  }
  clubName->SetLangText(club->clubName);
  points->SetText(NumberFormatter::WithThousands(club->clubPoints));
  badge->SetBadgeIconByID(club->badgeID);
  auto zone = size_t(club->zone);
  // A zone beyond either list gets no mark or no colour.
  if (zone < zones.size()) zones[zone]->SetActive(true);
  if (rank && zone < zoneColors.size()) rank->SetColor(zoneColors[zone]);
}

void ClubLeagueScrollItem::OpenProfile() {
  Click();
  if (!clubCode_.empty()) modals::OpenClubInfoModal(clubCode_);
}

}  // namespace game
