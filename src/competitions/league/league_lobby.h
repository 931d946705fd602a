#pragma once

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"

namespace game {

using namespace engine;

// The league at the side of the home page: the player's badge, and how long the season goes on.
class LeagueLobby : public Component {
 public:
  void OpenLeague();

  void OnUpdate() override;

 private:
  Ref<Image> icon;
  Ref<Label> timer;

 public:
  static constexpr auto scene =
      Scene(Needs<&LeagueLobby::icon>, Needs<&LeagueLobby::timer>, Tap<&LeagueLobby::OpenLeague>);
};

}  // namespace game
