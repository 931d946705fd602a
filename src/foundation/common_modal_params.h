#pragma once

#include <string>

#include "foundation/button_action.h"

namespace game {

// What the common dialog shows. Texts are tags; anything else is shown as it stands.
//
//   modals->OpenCommonModal({.greenBtnAction = [](auto*) { ... },
//                            .greenBtnName = "OKAY",
//                            .heading = "ERROR",
//                            .message = "SOMETHING_WENT_WRONG"});
struct CommonModalParams {
  ButtonAction greenBtnAction = {};
  ButtonAction redBtnAction = {};
  // A button without a name or an action is not shown.
  std::string redBtnName = {};
  std::string greenBtnName = {};
  // Neither the back key nor a tap beside it closes the dialog.
  bool stubborn = false;
  std::string heading = {};
  std::string message = {};
  // Nothing went wrong. A dialog with two buttons always looks so.
  bool isGood = false;
};

}  // namespace game
