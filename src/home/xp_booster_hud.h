#pragma once

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"

namespace game {

using namespace engine;

// The experience booster on the top bar: how long it still runs, and a way to the next one.
class XpBoosterHud : public Component {
 public:
  // For a few seconds.
  void OpenTooltip();
  void OpenBoosterStore();

  void OnCreated() override;
  void OnEnabled() override { UpdateView(); }

 private:
  void UpdateView();

  Ref<Image> boosterImage;
  Ref<Label> boosterTime;
  Ref<Object> tooltip;
  Ref<Label> activeText;
  int closing_ = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&XpBoosterHud::boosterImage>, Needs<&XpBoosterHud::boosterTime>,
            Needs<&XpBoosterHud::tooltip>, Needs<&XpBoosterHud::activeText>,
            Tap<&XpBoosterHud::OpenTooltip>, Tap<&XpBoosterHud::OpenBoosterStore>);
};

}  // namespace game
