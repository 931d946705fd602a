#pragma once

#include "engine/button.h"
#include "engine/label.h"
#include "foundation/base_modal.h"
#include "foundation/common_modal_params.h"

namespace game {

// The dialog with up to two buttons that any part of the game can open. A press leaves it open; the
// button's action closes it.
class CommonModal : public BaseModal {
 public:
  void Initialize(const CommonModalParams& options);
  void OnGreenBtnClicked();
  void OnRedBtnClicked();
  // A tap beside the dialog.
  void CloseByOverlay();

 private:
  void Press(const ButtonAction& action, Button& button);

  CommonModalParams currOptions_;
  Ref<Label> redBtnName, greenBtnName, heading, message;
  Ref<Button> greenBtn, redBtn;
  Ref<Image> hero, ribbon;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&CommonModal::redBtnName>, Needs<&CommonModal::greenBtnName>,
            Needs<&CommonModal::heading>, Needs<&CommonModal::message>,
            Needs<&CommonModal::greenBtn>, Needs<&CommonModal::redBtn>, Needs<&CommonModal::hero>,
            Needs<&CommonModal::ribbon>, Tap<&CommonModal::OnGreenBtnClicked>,
            Tap<&CommonModal::OnRedBtnClicked>, Tap<&CommonModal::CloseByOverlay>);
};

}  // namespace game
