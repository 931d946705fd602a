/*
 * Adapts the base modal to private games: it checks the network before a start and writes the
 * private mode, the team choice and the invited friend into the configuration.
 */
#include "play/start/private_game_start.h"

#include "engine/component_type.h"
#include "net/modals.h"
#include "social/input_modal_type.h"
#include "social/modals.h"

namespace game {
namespace {

const Components<PrivateGameStart> components;

}  // namespace

void PrivateGameStart::Initialize(wire::GameMode mode, const std::string& fbid, bool isTournament,
                                  const ExtraData& extraData) {
  // Cleared before the base sets itself up, so a choice from an earlier opening is already gone.
  playTeamToggle->SetWithoutNotice(false);
  BaseStartModal::Initialize(mode, fbid, isTournament, extraData);
}

bool PrivateGameStart::CanStart() { return !modals::CanShowNetworkError(true); }

void PrivateGameStart::Complete(rules::GameConfiguration& game) const {
  // Set whatever mode Initialize was given.
  game.gameMode = wire::GameMode::Private;
  game.teamup = playTeamToggle->IsOn();
  game.inviteFbid = inviteFbid;
}

void PrivateGameStart::OnJoinBtnClicked() {
  modals::OpenInputModal("ENTER_CODE", "JOIN_GAME", InputModalType::PrivateGameJoin);
}

}  // namespace game
