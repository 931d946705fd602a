/*
 * Shows the club's tier and the time left, and hides itself while the player has no club. The
 * status is drawn on enabling and again at both club events, while the clock only runs between
 * enabling and disabling.
 */
#include "clubs/league/club_league_lobby.h"

#include "account/user_manager.h"
#include "clubs/club_league_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "lobby/table_manager.h"

namespace game {
namespace {

const Components<ClubLeagueLobby> components;

constexpr const char* kClock = "clock";

}  // namespace

void ClubLeagueLobby::OnCreated() {
  // Also while it is hidden: the player may come into a club.
  Listen("club-league-data", this, &ClubLeagueLobby::UpdateStatus);
  Listen("send-clubupdate", this, &ClubLeagueLobby::UpdateStatus);
}

void ClubLeagueLobby::OnEnabled() {
  UpdateStatus();
  Repeat(kClock, 0.1f, 1, [this] { UpdateTimeLeft(); });
}

void ClubLeagueLobby::OnDisabled() { CancelRepeat(kClock); }

void ClubLeagueLobby::UpdateStatus() {
  const UserData* player = The<UserManager>().GetUser();
  // Missing user data hides it just as a missing club does.
  Owner().SetActive(player && player->clubData);
  league->Show(The<ClubLeagueManager>().GetCurrentLeague());
}

void ClubLeagueLobby::UpdateTimeLeft() {
  timerText->SetText(The<ClubLeagueManager>().GetTimeText(true));
}

void ClubLeagueLobby::OpenLeaguePage() {
  Click();
  // InScene may give null, and then the tap does no more than click.
  if (auto* lobby = TableManager::InScene()) lobby->OpenClub(true);
}

}  // namespace game
