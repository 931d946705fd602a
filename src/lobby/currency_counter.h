#pragma once

#include <cstdint>

#include "engine/binding.h"
#include "engine/label.h"
#include "wire/common.h"

namespace game {

using namespace engine;

// An amount of coins or gems on the top bar. What the player receives flies in, and the amount goes
// up as it arrives.
class CurrencyCounter : public Component {
 public:
  static constexpr int OBJ_COUNT = 10;  // icons on each flight

  // Shows the amount at once.
  void Set(int64_t amount);
  // Lets the icons fly for what `owned` is more than before. Each brings a tenth, whole coins only;
  // Set brings the rest.
  void FlyUpTo(int64_t owned);
  int64_t Shown() const { return shown_; }
  // Where others let their coins fly to, in the world.
  Vec2 IconPosition() const { return icon->Position(); }
  // The one of the top bar, also while that is hidden; none where there is no bar.
  static CurrencyCounter* InTopBar(wire::GameCurrencyType type);

 private:
  void Show(int64_t amount);

  wire::GameCurrencyType type{};
  Ref<Label> amount;
  Ref<Object> icon;
  Ref<Object> origin;  // where the icons appear
  int64_t shown_ = 0;
  int64_t owned_ = 0;  // with what is on its way; never more is shown

 public:
  static constexpr auto scene =
      Scene(Setting<&CurrencyCounter::type>, Needs<&CurrencyCounter::amount>,
            Needs<&CurrencyCounter::icon>, Needs<&CurrencyCounter::origin>);
};

}  // namespace game
