#pragma once

#include <string>

#include "engine/label.h"
#include "foundation/base_modal.h"

namespace game {

// Blocks the screen while something is on its way. It comes and goes at once.
class LoaderModal : public BaseModal {
 public:
  void Initialize(const std::string& text) { message->SetTag(text); }
  void Show() override { Owner().SetActive(true); }
  void Hide() override { HideDone(); }
  void HideDone() override { PutAway(); }

 private:
  Ref<Label> message;

 public:
  static constexpr auto scene = Scene(Extends<BaseModal>, Needs<&LoaderModal::message>);
};

}  // namespace game
