/*
 * Fits the shared start dialog to a team game: either the bet setter or the team icon shows,
 * depending on whether there are bets, and a button opens the code entry.
 */
#include "play/start/teamup_game_start.h"

#include "engine/component_type.h"
#include "social/input_modal_type.h"
#include "social/modals.h"

namespace game {
namespace {

const Components<TeamupGameStart> components;

}  // namespace

void TeamupGameStart::Initialize(wire::GameMode mode, const std::string& fbid, bool isTournament,
                                 const ExtraData& extraData) {
  BaseStartModal::Initialize(mode, fbid, isTournament, extraData);
  betSetter->Owner().SetActive(!betSetter->IsEmpty());
  teamUpIcon->SetActive(betSetter->IsEmpty());
}

void TeamupGameStart::OnJoinBtnClicked() {
  modals::OpenInputModal("ENTER_CODE", "JOIN_TEAM", InputModalType::TeamJoin);
}

}  // namespace game
