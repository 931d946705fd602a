#pragma once

#include <string>

#include "engine/label.h"
#include "foundation/base_modal.h"

namespace game {

// Blocks the screen while something is on its way. It comes and goes at once, and goes as well when
// the connection was lost meanwhile.
class LoaderModal : public BaseModal {
 public:
  void Initialize(const std::string& text) { message->SetTag(text); }
  // Opened again, it waits for a new answer.
  void Show() override {
    Owner().SetActive(true);
    wait->SetActive(false);
    wait->SetActive(true);
  }
  void BeginAnew() override { CloseModal(false); }
  void Hide() override { HideDone(); }
  void HideDone() override { PutAway(); }

 private:
  Ref<Label> message;
  Ref<Object> wait;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&LoaderModal::message>, Needs<&LoaderModal::wait>);
};

}  // namespace game
