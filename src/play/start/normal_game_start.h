#pragma once

#include "account/user_data.h"
#include "play/start/base_start_modal.h"

namespace game {

// Starts a game of one against one.
class NormalGameStart : public BaseStartModal {
 public:
  NormalGameStart()
      : BaseStartModal({.bets = &UserData::availableBets, .event = "btn_onevsone_"}) {}

  static constexpr auto scene = Scene(Extends<BaseStartModal>);
};

}  // namespace game
