#pragma once

#include <functional>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "foundation/widgets/currency_flight.h"

namespace game {

using namespace engine;

// Coins and gems that were won, and how they fly to the player's own. They are credited already:
// this only shows it.
class WonCurrencies : public Component {
 public:
  // What is new joins the player's own when it is collected.
  void Show(int64_t coinCount, int64_t gemCount, bool isNew = true);
  bool HasAny() const { return coins_ > 0 || gems_ > 0; }
  // `done` runs after the last one has landed; at once when there is nothing.
  void Collect(std::function<void()> done);

 private:
  struct Part {
    wire::GameCurrencyType type;
    int64_t amount, owned;
    Image& icon;
    Label& stock;
  };
  void Fly(const Part& part);
  void ShowOwned(const Part& part, int64_t missing);

  Ref<Object> coinCard, gemCard;
  Ref<Image> coinIcon, gemIcon;
  Ref<Label> coins, gems;
  Ref<Label> ownCoins, ownGems;                // what the player has
  int mostIcons = CurrencyFlight::kMostIcons;  // of one currency
  int64_t coins_ = 0, gems_ = 0;
  int flights_ = 0;
  std::function<void()> done_;

 public:
  static constexpr auto scene = Scene(
      Needs<&WonCurrencies::coinCard>, Needs<&WonCurrencies::gemCard>,
      Needs<&WonCurrencies::coinIcon>, Needs<&WonCurrencies::gemIcon>, Needs<&WonCurrencies::coins>,
      Needs<&WonCurrencies::gems>, Needs<&WonCurrencies::ownCoins>, Needs<&WonCurrencies::ownGems>,
      Setting<&WonCurrencies::mostIcons>);
};

}  // namespace game
