#include "play/start/four_player_game_start.h"

#include "engine/component_type.h"

namespace game {
namespace {

const Components<FourPlayerGameStart> components;

}  // namespace

void FourPlayerGameStart::Initialize(wire::GameMode mode, const std::string& fbid,
                                     bool isTournament, const ExtraData& extraData) {
  playTeamToggle->SetWithoutNotice(false);
  BaseStartModal::Initialize(mode, fbid, isTournament, extraData);
}

int64_t FourPlayerGameStart::GetWinAmount(int64_t bet) const {
  return playTeamToggle->IsOn() ? bet : 3 * bet;
}

}  // namespace game
