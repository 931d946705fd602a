#pragma once

#include <string>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"

namespace game {

using namespace engine;

// A bar with a count of a full amount, such as "5/10".
class Fillbar : public Component {
 public:
  // Whether the bar is full.
  bool UpdateBar(int fillCount, int maxCap);
  // Moves the bar to a new value while the shown count goes down to it. A larger value is shown at
  // once.
  void ChangeFill(int maxCap, float time, int finalVal);

 private:
  void CounterAnim();
  void ShowCount(int count);

  Ref<Label> counter;
  Ref<Label> counterSuff;
  Ref<Image> fillbarImage;
  std::string curr;  // the tag of what is counted, for the suffix

  int count = 0;
  int maxCap = 0;
  int finalVal = 0;

 public:
  static constexpr auto scene = Scene(Needs<&Fillbar::counter>, Optional<&Fillbar::counterSuff>,
                                      Needs<&Fillbar::fillbarImage>, Setting<&Fillbar::curr>);
};

}  // namespace game
