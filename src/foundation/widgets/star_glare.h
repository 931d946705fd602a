#pragma once

#include <vector>

#include "foundation/widgets/repeating_effect.h"

namespace game {

// Lets stars light up one after the other.
class StarGlare : public RepeatingEffect {
 public:
  void Effect() override;

  void OnStart() override;

 private:
  std::vector<Ref<Object>> stars;

 public:
  static constexpr auto scene = Scene(Extends<RepeatingEffect>, Needs<&StarGlare::stars>);
};

}  // namespace game
