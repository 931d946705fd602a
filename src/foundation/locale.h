#pragma once

#include "engine/label.h"

namespace game {

using namespace engine;

// A label for texts of the game: it shows a tag, or anything else as it stands.
class Locale : public Label {
 public:
  void SetLocaleText(std::string_view tag) { SetTag(tag); }
  const std::string& GetLocaleTag() const { return Tag(); }
};

}  // namespace game
