/*
 * Shows the tile only to a player with tournamentEnabled, checks that flag again on a tap, and
 * then opens the start panel.
 */
#include "competitions/tournament/tournament_tile.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "play/modals.h"
#include "wire/competitions/tournament.h"

namespace game {
namespace {

const Components<TournamentTile> components;

}  // namespace

void OpenTournamentStart() {
  const auto* config = The<ConfigManager>().GetTournamentConfig();
  // The first rule supplies the game mode, so a config that has no rules, or a null first one,
  // opens nothing.
  if (!config || config->rules.empty() || !config->rules[0]) return;
  modals::OpenGameStartModal(config->rules[0]->gameMode, "", true, {});
}

void TournamentTile::Initialize(bool) {
  const UserData* player = The<UserManager>().GetUser();
  tile->SetActive(player && player->tournamentEnabled);
}

void TournamentTile::OnClickBtn() {
  if (!CurrentUser().tournamentEnabled) return;
  Click();
  OpenTournamentStart();
}

}  // namespace game
