/*
 * Plays the vault's animation after a game. Fill shows the old amount at once, slides the meter
 * down, waits, and then sends coins from the source to the chest while the bar grows; the label
 * changes only when the bar has arrived.
 */
#include "play/matching/vault_meter.h"

#include <algorithm>

#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/number_formatter.h"
#include "foundation/widgets/currency_flight.h"

namespace game {
namespace {

const Components<VaultMeter> components;

constexpr float kSlideDown = 230;
constexpr int kCoins = 10;

}  // namespace

void VaultMeter::Fill(int coins, int capacity, int rewardPercent, Object& source) {
  Owner().SetActive(true);
  ShowCoins(coins, capacity);
  vaultFillMeter->SetFillAmount(std::min(1.0f, float(coins) / float(capacity)));
  // The reward is a share of the capacity, not of the coins: 5 percent of 2000 adds 100. The
  // product is taken in 64 bits because it can exceed an int before the division.
  int after = coins + int(int64_t{capacity} * rewardPercent / 100);
  Sequence way;
  way.SetOwner(*this);
  // The slide is relative to the current height, so the meter must be at its waiting place when
  // Fill is called.
  way.Append(
      MoveLocalY(Owner(), Owner().LocalPosition().y - kSlideDown, 1).SetEase(Ease::kInOutQuint));
  way.Wait(2);
  // The source is held as a Ref and tested later, since seconds pass before it is used.
  way.Call([this, coins, capacity, after, source = Ref<Object>(source)] {
    if (source) AnimateVault(*source, coins == capacity);
    // A vault that was already full still gets the flight of coins, but bar and label stay as they
    // are.
    if (coins == capacity) return;
    FillTo(*vaultFillMeter, std::min(1.0f, float(after) / float(capacity)), 2)
        .SetEase(Ease::kInOutQuint)
        .OnComplete([this, after, capacity] { ShowCoins(after, capacity); });
  });
}

void VaultMeter::ShowCoins(int coins, int capacity) {
  vaultPercent->SetText(NumberFormatter::ToSimpleK(coins) + " / " +
                        NumberFormatter::ToSimpleK(capacity));
}

void VaultMeter::AnimateVault(Object& source, bool full) {
  CurrencyFlight flight{.from = source,
                        .to = chest,
                        .layer = Owner().Parent(),
                        .icons = kCoins,
                        .way = CurrencyFlight::Way::kStream,
                        .clinkEvery = 0};
  if (full) flight.landed = [this](int) { PunchScale(*chest, {0.08f, 0.08f}, 0.2f, 1); };
  flight.Start();
}

}  // namespace game
