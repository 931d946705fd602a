/*
 * Shows a finished season as a step from one league to another, with the player's own row beneath.
 * Both Initialize overloads feed a common Show; the one for the season just over adds gems and the
 * Ruby message, then removes the result from LeagueManager, so it counts as seen. The sound and
 * burst methods are separate cues, and GemsBurst depends on whether Initialize left the gems
 * visible.
 */
#include "competitions/league/page_last_league.h"

#include "account/user_manager.h"
#include "competitions/league/league_rules.h"
#include "competitions/league_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/number_formatter.h"

namespace game {
namespace {

const Components<PageLastLeague> components;

using wire::League;

}  // namespace

void PageLastLeague::HideElements() { gemsWrap->SetActive(false); }

void PageLastLeague::Show(League before, League after, int64_t score, int place) {
  // 1 for a rise, -1 for a drop, 0 for no change. It picks the text and the one marker to show,
  // and doubles as the row's movement.
  int zone = (after > before) - (after < before);
  lastLeague->SetSprite(LeagueBadge(before));
  currLeague->SetSprite(LeagueBadge(after));
  message->SetTag(zone == 1 ? "LEAGUE_INCR" : zone == -1 ? "LEAGUE_DECR" : "LEAGUE_SAME");
  incr->SetActive(zone == 1);
  decr->SetActive(zone == -1);
  equal->SetActive(zone == 0);
  const UserData& player = CurrentUser();
  item->SetDisplay({.userId = player.id,
                    .name = player.name,
                    .avatarId = player.avatarId,
                    .score = score,
                    .rank = place,
                    .movement = zone},
                   false);
}

void PageLastLeague::Initialize(const wire::LeagueResult& result) {
  // Leaving here without a user also leaves the result in the manager, so it can still be shown
  // later.
  if (!The<UserManager>().GetUser()) return;
  auto& league = The<LeagueManager>();
  Show(result.oldLeague, result.league, result.score, result.rank);
  gemsCount->SetText(NumberFormatter::ToSimpleK(result.gems));
  gemsWrap->SetActive(result.gems > 0);
  // Replaces the tag that Show has just set, so it must come after it.
  if (league.GetLeague() == League::Ruby && result.league == League::Ruby) {
    message->SetTag(result.titanBadge >= 1 ? "GOT_TITAN_BADGE" : "NOT_TITAN_BADGE");
  }
  // The argument may be the manager's own result, so nothing should read it after this.
  league.RemoveLeagueResult();
  Raise("hud-update");
}

void PageLastLeague::Initialize(const wire::LeagueLastResult& result) {
  if (!The<UserManager>().GetUser()) return;
  // The gems part may still be visible from the other overload.
  HideElements();
  Show(result.league, The<LeagueManager>().GetLeague(), result.score, result.rank);
}

void PageLastLeague::SwooshSound() { PlaySound("swoosh"); }

void PageLastLeague::ResultSound() { PlaySound("new_level"); }

void PageLastLeague::GemsBurst() {
  // Without gems there is neither burst nor sound.
  if (!gemsWrap->IsActive()) return;
  gemsBurst->Play();
  PlaySound("firework");
}

}  // namespace game
