#pragma once

#include <string>
#include <vector>

#include "engine/binding.h"
#include "foundation/locale.h"

namespace game {

using namespace engine;

// Shows one tip after the other while the player waits.
class LoadingTips : public Component {
 public:
  void OnCreated() override;
  void OnUpdate() override;

 private:
  std::vector<std::string> loadingTips;  // tags
  Ref<Locale> text;
  float changeTipsTime = 0;
  int currIndex = 0;
  float stateTime = 0;

 public:
  static constexpr auto scene = Scene(Needs<&LoadingTips::text>, Setting<&LoadingTips::loadingTips>,
                                      Setting<&LoadingTips::changeTipsTime>);
};

}  // namespace game
