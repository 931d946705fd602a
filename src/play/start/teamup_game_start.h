#pragma once

#include "account/user_data.h"
#include "play/start/base_start_modal.h"

namespace game {

// Starts a game of two teams, for which a friend can join by code. Without bets it costs nothing.
class TeamupGameStart : public BaseStartModal {
 public:
  TeamupGameStart()
      : BaseStartModal({.bets = &UserData::teamUpBets, .event = "btn_teamup", .needsBet = false}) {}

  void Initialize(wire::GameMode mode, const std::string& fbid, bool isTournament,
                  const ExtraData& extraData) override;
  void OnJoinBtnClicked();

 private:
  Ref<Object> teamUpIcon;

 public:
  static constexpr auto scene = Scene(Extends<BaseStartModal>, Needs<&TeamupGameStart::teamUpIcon>,
                                      Tap<&TeamupGameStart::OnJoinBtnClicked>);
};

}  // namespace game
