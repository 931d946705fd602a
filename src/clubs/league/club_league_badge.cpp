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
  // The outline's own colour is that of the letters: a small name would melt into it.
  style.lowerColor = Lerp(colors.top, colors.bottom, 0.5f);
  style.outlineColor = colors.shadow;
  style.shadowColor = colors.shadow;
  tier->SetStyle(style);
}

}  // namespace game
