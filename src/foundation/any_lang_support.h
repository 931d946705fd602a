#pragma once

#include "engine/label.h"

namespace game {

// A label for what players write, in any script: names, chat.
class AnyLangSupport : public engine::Label {
 public:
  void SetLangText(std::string_view text) { SetText(text); }
};

}  // namespace game
