#pragma once

#include <string>

#include "engine/binding.h"
#include "engine/label.h"
#include "engine/tween.h"

namespace game {

using namespace engine;

// A notice that slides in over the table from above, and out again after a while.
class InfoPanel : public Component {
 public:
  void Show(std::string_view headerTag, const std::string& body, float seconds);
  void Hide();

  void OnCreated() override;

 private:
  Ref<Label> header, text;
  float rest_ = 0;
  Tween slide_;
  int hiding_ = 0;

 public:
  static constexpr auto scene = Scene(Needs<&InfoPanel::header>, Needs<&InfoPanel::text>);
};

}  // namespace game
