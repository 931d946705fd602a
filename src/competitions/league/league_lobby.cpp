/*
 * Keeps the badge and the timer on the home page current by asking LeagueManager at each update,
 * and opens the league modal on a tap.
 */
#include "competitions/league/league_lobby.h"

#include "competitions/league/league_rules.h"
#include "competitions/league_manager.h"
#include "competitions/modals.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/yr_time.h"

namespace game {
namespace {

const Components<LeagueLobby> components;

}  // namespace

void LeagueLobby::OnUpdate() {
  auto& league = The<LeagueManager>();
  icon->SetSprite(league.CanShowLeague() ? league.GetLeagueBadgeSprite()
                                         : LeagueBadge(wire::League::Bronze));
  float left = league.GetTimeLeft();
  if (left > 0) return timer->SetText(YRTime::FormatTime(int32_t(left), 2, true));
  // With no time left, a player without a league sees the plain league name, and one with a league
  // sees that it ended.
  timer->SetTag(league.GetLeague() == wire::League::None ? "LEAGUE" : "ENDED");
}

void LeagueLobby::OpenLeague() {
  Click();
  modals::OpenLeagueModal();
}

}  // namespace game
