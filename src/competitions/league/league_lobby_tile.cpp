/*
 * Shows the league as a lobby tile: the level it needs while locked, else the badge, the rank and
 * the time left. After a game that won coins, a progress track slides in, fills up and slides out
 * again. Initialize puts that animation on the lobby's waitlist, and lastEarning in GameManager
 * controls it: CanShowAnimation reads the value and Animate takes it, leaving 0.
 */
#include "competitions/league/league_lobby_tile.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "competitions/league_manager.h"
#include "competitions/modals.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "lobby/popups.h"
#include "table/game_manager.h"

namespace game {
namespace {

const Components<LeagueLobbyTile> components;

constexpr float kSlideSeconds = 0.5f;

}  // namespace

void LeagueLobbyTile::OnCreated() {
  ListenWhileShown("locale-change", this, &LeagueLobbyTile::LocChange);
}

void LeagueLobbyTile::Initialize(bool isLocked) {
  isLocked_ = isLocked;
  leagueProgress->Owner().SetActive(false);
  LocChange();
  if (!CanShowAnimation()) return;
  // The tile is held as a Ref and the condition tested again, since the tile may be gone or the
  // earning used up when its turn comes.
  After(1, [tile = Ref<LeagueLobbyTile>(*this)] {
    ShowInLobby(WaitlistType::League, [tile] {
      if (tile && tile->CanShowAnimation()) tile->Animate();
    });
  });
}

void LeagueLobbyTile::LocChange() {
  // The level is worked into finished text here, so a change of locale has to build it anew.
  if (isLocked_) return info->SetText(WithLevel("UNLOCK_LEVEL"));
  info->SetTag("LEAGUE_WIN_1_SHORT");
}

void LeagueLobbyTile::OnUpdate() {
  if (!The<UserManager>().GetUser()) return;
  auto& league = The<LeagueManager>();
  const wire::LeagueSelf* self = league.GetSelf();
  bool isIn = !isLocked_ && league.CanShowLeague();
  // self is read without a null test once isIn holds, so this relies on CanShowLeague being false
  // when there is no self. Rank 0 counts as not ranked.
  bool isRanked = isIn && self->rank != 0 && self->timeLeft > 0;
  icon->SetSprite(isIn ? league.GetLeagueBadgeSprite() : LeagueBadge(wire::League::Bronze));
  info->Owner().SetActive(!isIn);
  timerObj->SetActive(isIn);
  rankText->SetActive(isRanked);
  if (isRanked) rank->SetText(std::to_string(self->rank));
  if (!isIn) return;
  if (self->timeLeft <= 0) return timer->SetTag("ENDED");
  timer->SetText(YRTime::FormatTime(int32_t(self->timeLeft), 2, true));
}

std::string LeagueLobbyTile::WithLevel(const char* tag) const {
  int level = The<ConfigManager>().GetLevelForXp(CurrentUser().leagueMinXp);
  return Localized(tag, "LVL", std::to_string(level));
}

void LeagueLobbyTile::OpenLeague() {
  Click();
  if (!isLocked_) return modals::OpenLeagueModal();
  // WithLevel puts the level in first, and then the league's name takes the place of X.
  FloatMessage(
      LocaleManager::GetLocaleReplace(WithLevel("REACH_TO_UNLOCK"), "X", Localized("LEAGUE")));
}

// --- The way to the next gift ---

bool LeagueLobbyTile::CanShowAnimation() const {
  auto& league = The<LeagueManager>();
  const wire::LeagueMilestone* track = league.GetMilestones();
  // A gift must still be ahead: on a track of 5 points, milestone 5 means that all are passed.
  return !isLocked_ && track && The<GameManager>().lastEarning > 0 &&
         league.GetSelf()->milestone < int(track->points.size());
}

void LeagueLobbyTile::Animate() {
  const wire::LeagueSelf& self = *The<LeagueManager>().GetSelf();
  int64_t score = self.coins;
  int earned = std::exchange(The<GameManager>().lastEarning, 0);
  Object& track = leagueProgress->Owner();
  track.SetActive(true);
  track.SetLocalPosition(inactivePos);
  // With 120 coins of which 20 were just earned, the bar starts at 100 and then runs to 120.
  leagueProgress->SetInfo(score - earned, self.milestone);
  Sequence way;
  way.SetOwner(*this);
  way.Append(MoveLocal(track, activePos, kSlideSeconds).SetEase(Ease::kInOutBack));
  // Lets the track rest for half a second after it has slid in, before the bar moves.
  way.Wait(kSlideSeconds);
  way.Call([this, score] {
    leagueProgress->Animate(score, [this] {
      Object& track = leagueProgress->Owner();
      // The track is switched off only when the slide is complete, or it would vanish on the way
      // out.
      MoveLocal(track, inactivePos, kSlideSeconds).SetEase(Ease::kInOutBack).OnComplete([&track] {
        track.SetActive(false);
      });
    });
  });
}

}  // namespace game
