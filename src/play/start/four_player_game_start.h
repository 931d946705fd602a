/*
 * Plugs a four-player variant into the shared start modal. The constructor hands the base its bets
 * and event prefix, and a tap on the team toggle has the win amount worked out again.
 */
#pragma once

#include "account/user_data.h"
#include "engine/toggle.h"
#include "play/start/base_start_modal.h"

namespace game {

// Starts a game of four players.
class FourPlayerGameStart : public BaseStartModal {
 public:
  // The pointer to member names a field of UserData, not one user's list, so no user data has to
  // exist yet.
  FourPlayerGameStart()
      : BaseStartModal({.bets = &UserData::availableBets, .event = "btn_FourPlayer_"}) {}

  void Initialize(wire::GameMode mode, const std::string& fbid, bool isTournament,
                  const ExtraData& extraData) override;
  // Partners share what they win.
  void OnTeamToggle() { UpdateWinAmount(); }

 protected:
  void Complete(rules::GameConfiguration& game) const override;

 private:
  Ref<Toggle> playTeamToggle;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseStartModal>, Needs<&FourPlayerGameStart::playTeamToggle>,
            Tap<&FourPlayerGameStart::OnTeamToggle>);
};

}  // namespace game
