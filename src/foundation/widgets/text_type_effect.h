#pragma once

#include <string>

#include "engine/binding.h"
#include "engine/label.h"

namespace game {

using namespace engine;

// Writes a text into a label, character by character.
class TextTypeEffect : public Component {
 public:
  // Adds to what the label shows.
  void TypeTheText();
  void NullTheText();

 private:
  Routine Write(std::string text);

  std::string _infoText;
  Ref<Label> _bubbleText;
  float TypingDelay = 0;

 public:
  static constexpr auto scene =
      Scene(Setting<&TextTypeEffect::_infoText>, Needs<&TextTypeEffect::_bubbleText>,
            Setting<&TextTypeEffect::TypingDelay>, Tap<&TextTypeEffect::TypeTheText>,
            Tap<&TextTypeEffect::NullTheText>);
};

}  // namespace game
