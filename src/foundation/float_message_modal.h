#pragma once

#include <string>

#include "engine/label.h"
#include "foundation/base_modal.h"

namespace game {

// A short text that pops up, rises and goes away by itself.
class FloatMessageModal : public BaseModal {
 public:
  void Initialize(const std::string& text);
  void OnCreated() override;
  void Show() override;
  void Hide() override;
  void HideDone() override;

 private:
  Ref<Label> message;
  Sequence move_;
  Tween scaling_;

 public:
  static constexpr auto scene = Scene(Extends<BaseModal>, Needs<&FloatMessageModal::message>);
};

}  // namespace game
