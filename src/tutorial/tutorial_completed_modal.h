#pragma once

#include "engine/button.h"
#include "foundation/base_modal.h"

namespace game {

// Offers a real game after the first one.
class TutorialCompletedModal : public BaseModal {
 public:
  void OnModalClosed(bool positiveResponse);

 private:
  static void StartGame();

  Ref<Button> btnYes, btnNo;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&TutorialCompletedModal::btnYes>,
            Needs<&TutorialCompletedModal::btnNo>, Tap<&TutorialCompletedModal::OnModalClosed>);
};

}  // namespace game
