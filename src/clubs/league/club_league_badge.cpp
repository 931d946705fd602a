#include "clubs/league/club_league_badge.h"

#include "clubs/club_league_manager.h"
#include "engine/component_type.h"

namespace game {
namespace {

const Components<ClubLeagueBadge> components;

}  // namespace

void ClubLeagueBadge::Show(wire::ClubLeague league) {
  picture->SetSprite(ClubLeagueManager::GetLeagueBadgePath(league));
  if (!tier) return;
  tier->SetText(ClubLeagueManager::GetLeagueText(league));
  if (!isColored) return;
  ClubLeagueColors colors = ClubLeagueManager::GetLeagueTextColor(league);
  TextStyle style = tier->Style();
  style.color = colors.top;
  style.lowerColor = colors.bottom;
  style.outlineColor = colors.outline;
  style.shadowColor = colors.shadow;
  tier->SetStyle(style);
}

}  // namespace game
