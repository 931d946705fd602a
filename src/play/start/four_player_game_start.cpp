/*
 * Adds the choice of playing in teams to the start dialog, and writes it into each configuration
 * that the base class completes.
 */
#include "play/start/four_player_game_start.h"

#include "engine/component_type.h"

namespace game {
namespace {

const Components<FourPlayerGameStart> components;

}  // namespace

void FourPlayerGameStart::Initialize(wire::GameMode mode, const std::string& fbid,
                                     bool isTournament, const ExtraData& extraData) {
  // Reset before the base offers its bets, since a prize preview can read the toggle through
  // Complete.
  playTeamToggle->SetWithoutNotice(false);
  BaseStartModal::Initialize(mode, fbid, isTournament, extraData);
}

void FourPlayerGameStart::Complete(rules::GameConfiguration& game) const {
  game.teamup = playTeamToggle->IsOn();
}

}  // namespace game
