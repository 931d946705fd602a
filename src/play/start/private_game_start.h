/*
 * Declares the start of a private game as a variant of the base modal. The constructor selects the
 * bets and event naming, the overrides decide whether and how a game starts, and a separate button
 * leads to joining by code.
 */
#pragma once

#include "account/user_data.h"
#include "engine/toggle.h"
#include "play/start/base_start_modal.h"

namespace game {

// Starts a game for friends, who join it by its code.
class PrivateGameStart : public BaseStartModal {
 public:
  PrivateGameStart()
      : BaseStartModal(
            {.bets = &UserData::privateBets, .event = "btn_Private_", .eventNamesBet = false}) {}

  void Initialize(wire::GameMode mode, const std::string& fbid, bool isTournament,
                  const ExtraData& extraData) override;
  void OnJoinBtnClicked();

 protected:
  bool CanStart() override;
  void Complete(rules::GameConfiguration& game) const override;

 private:
  // Cleared by each Initialize and read by Complete.
  Ref<Toggle> playTeamToggle;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseStartModal>, Needs<&PrivateGameStart::playTeamToggle>,
            Tap<&PrivateGameStart::OnJoinBtnClicked>);
};

}  // namespace game
