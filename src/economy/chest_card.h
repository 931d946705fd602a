#pragma once

#include <cstdint>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"

namespace wire {
enum class GameCurrencyType : int32_t;
}

namespace game {

// Shows one reward: its picture and how much of it.
class ChestCard : public engine::Component {
 public:
  void Initialize(wire::GameCurrencyType currency, int64_t amount);

 private:
  engine::Ref<engine::Image> icon, card;
  engine::Ref<engine::Label> count;

 public:
  static constexpr auto scene =
      engine::Scene(engine::Needs<&ChestCard::icon>, engine::Needs<&ChestCard::card>,
                    engine::Needs<&ChestCard::count>);
};

}  // namespace game
