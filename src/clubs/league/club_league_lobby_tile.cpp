/*
 * Draws the carousel tile of the club league in one of two looks, taking part or not, and opens
 * the league page on a tap. Initialize stores the lock, draws the status and starts the clock;
 * club events redraw the status while the tile is shown, and disabling stops the clock.
 */
#include "clubs/league/club_league_lobby_tile.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "clubs/club_league_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "lobby/table_manager.h"

namespace game {
namespace {

const Components<ClubLeagueLobbyTile> components;

constexpr const char* kClock = "clock";

// The requirement is held as experience points, so it is turned into the level that players know.
std::string UnlockLevel() {
  return std::to_string(The<ConfigManager>().GetLevelForXp(CurrentUser().clubMinXPReq));
}

}  // namespace

void ClubLeagueLobbyTile::OnCreated() {
  ListenWhileShown("club-league-data", this, &ClubLeagueLobbyTile::UpdateStatus);
  ListenWhileShown("send-clubupdate", this, &ClubLeagueLobbyTile::UpdateStatus);
}

void ClubLeagueLobbyTile::OnDisabled() { CancelRepeat(kClock); }

void ClubLeagueLobbyTile::Initialize(bool isLocked) {
  // Has to come before UpdateStatus, which reads it.
  isLocked_ = isLocked;
  UpdateStatus();
  Repeat(kClock, 0.1f, 1, [this] { UpdateTimeLeft(); });
}

void ClubLeagueLobbyTile::UpdateStatus() {
  const auto& club = CurrentUser().clubData;
  wire::ClubLeague tier = The<ClubLeagueManager>().GetCurrentLeague();
  // Rank is written only when this holds, as it is read from the club, which may be absent.
  bool isIn = !isLocked_ && club && tier != wire::ClubLeague::None;
  active->SetActive(isIn);
  locked->SetActive(!isIn);
  league->Show(tier);
  if (isIn) rank->SetText("#" + std::to_string(club->rank));
  if (isLocked_) return info->SetTag("UNLOCK_LEVEL", {{"LVL", UnlockLevel()}});
  info->SetTag("JOIN_CLUB_LEAGUE");
}

void ClubLeagueLobbyTile::UpdateTimeLeft() {
  timerText->SetText(The<ClubLeagueManager>().GetTimeText(true));
}

void ClubLeagueLobbyTile::OpenLeaguePage() {
  Click();
  if (!isLocked_) return TableManager::InScene()->OpenClub(true);
  // A locked tile explains itself instead: LVL becomes the level needed, X the league's name in
  // the player's language.
  auto& texts = The<LocaleManager>();
  FloatMessage(texts.GetLocaleReplace("REACH_TO_UNLOCK", "LVL", UnlockLevel(), "X",
                                      texts.GetLocaleString("CLUB_LEAGUE")));
}

}  // namespace game
