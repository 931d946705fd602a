#pragma once

#include "engine/binding.h"

namespace game {

using namespace engine;

// Shows the maker's logo while the loading scene is being loaded.
class SplashScene : public Component {
 public:
  void OnStart() override;

 private:
  Ref<Object> companyName;

 public:
  static constexpr auto scene = Scene(Needs<&SplashScene::companyName>);
};

}  // namespace game
