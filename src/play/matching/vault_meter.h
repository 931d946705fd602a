#pragma once

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"

namespace game {

using namespace engine;

// The vault over the result: a won game fills it a little. It waits above the screen.
class VaultMeter : public Component {
 public:
  // Slides in and fills, from the coins that it held before the game. `source` is where the won
  // coins lie.
  void Fill(int coins, int capacity, int rewardPercent, Object& source);

 private:
  void ShowCoins(int coins, int capacity);
  // Coins for which there is no room fall off again.
  void AnimateVault(Object& source, bool full);

  Ref<Image> vaultFillMeter;
  Ref<Label> vaultPercent;
  Ref<Object> chest;

 public:
  static constexpr auto scene = Scene(Needs<&VaultMeter::vaultFillMeter>,
                                      Needs<&VaultMeter::vaultPercent>, Needs<&VaultMeter::chest>);
};

}  // namespace game
