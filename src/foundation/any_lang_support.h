#pragma once

#include "engine/label.h"

namespace game {

using namespace engine;

// A label for what players write, in any script: names, chat.
class AnyLangSupport : public Label {
 public:
  void SetLangText(std::string_view text) { SetText(text); }
};

}  // namespace game
