#pragma once

#include <cstdint>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"

namespace wire {
enum class GameCurrencyType : int32_t;
}

namespace game {

using namespace engine;

// Shows one reward: its picture and how much of it.
class ChestCard : public Component {
 public:
  // Boosters are measured in seconds.
  void Initialize(wire::GameCurrencyType currency, int64_t amount);

 private:
  Ref<Image> icon, card;
  Ref<Label> count;

 public:
  static constexpr auto scene =
      Scene(Needs<&ChestCard::icon>, Needs<&ChestCard::card>, Needs<&ChestCard::count>);
};

}  // namespace game
