#pragma once

#include "foundation/base_modal.h"

namespace game {

// The player has founded a club.
class ClubCreateSuccess : public BaseModal {
 public:
  void OnClickInviteBtn();

  static constexpr auto scene =
      Scene(Extends<BaseModal>, Tap<&ClubCreateSuccess::OnClickInviteBtn>);
};

}  // namespace game
