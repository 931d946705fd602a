#pragma once

#include "clubs/set_badge.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_modal.h"

namespace game {

// The player's new club.
class ClubCreateSuccess : public BaseModal {
 public:
  void Initialize();
  void OnClickInviteBtn();

 private:
  Ref<SetBadge> badge;
  Ref<AnyLangSupport> clubName;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ClubCreateSuccess::badge>,
            Needs<&ClubCreateSuccess::clubName>, Tap<&ClubCreateSuccess::OnClickInviteBtn>);
};

}  // namespace game
