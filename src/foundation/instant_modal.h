#pragma once

#include "foundation/base_modal.h"

namespace game {

// A modal that doesn't slide: it is there at once, and gone at once.
class InstantModal : public BaseModal {
 public:
  void Show() override {
    Owner().SetActive(true);
    HearBackKey(true);
  }
  void Hide() override {
    HearBackKey(false);
    HideDone();
  }
};

}  // namespace game
