#pragma once

#include "engine/label.h"

namespace game {

using namespace engine;

// Makes the label of its object show a number that changes bit by bit, in short form.
class TextIntHold : public Component {
 public:
  void Initialise();
  void SetNum(int value);
  void UpdateNum(int delta);
  void UpdateText();

 private:
  int intNum = 0;
  Ref<Label> text;
};

}  // namespace game
