/*
 * Plays the counting up of won coins and gems that the balance already includes. Show stores the
 * amounts and sets the labels, Collect starts a flight for each currency won, and landing icons
 * move the stock label up and raise currency-value. When the last flight has landed, the HUD is
 * refreshed and done_ runs.
 */
#include "competitions/won_currencies.h"

#include <algorithm>

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/number_formatter.h"

namespace game {
namespace {

const Components<WonCurrencies> components;

using wire::GameCurrencyType;

constexpr float kBetweenFlights = 1.5f;

}  // namespace

void WonCurrencies::Show(int64_t coinCount, int64_t gemCount, bool isNew) {
  coins_ = std::max<int64_t>(coinCount, 0);
  gems_ = std::max<int64_t>(gemCount, 0);
  flights_ = 0;
  coinCard->SetActive(coins_ > 0);
  gemCard->SetActive(gems_ > 0);
  coins->SetText(NumberFormatter::ToSimpleK(double(coins_)));
  gems->SetText(NumberFormatter::ToSimpleK(double(gems_)));
  coinIcon->SetGrey(false);
  gemIcon->SetGrey(false);
  const UserData* player = The<UserManager>().GetUser();
  if (!player) return;
  auto showOwned = [isNew](Label& stock, int64_t owned, int64_t won) {
    // New winnings are taken off the balance again, to leave something to count up: owning 1000
    // with 200 of them new shows 800.
    int64_t before = isNew ? std::max<int64_t>(owned - won, 0) : owned;
    stock.SetText(NumberFormatter::ToSimpleK(double(before)));
  };
  showOwned(*ownCoins, player->gold, coins_);
  showOwned(*ownGems, player->gems, gems_);
}

void WonCurrencies::Collect(std::function<void()> done) {
  if (flights_ > 0) return;
  const UserData* player = The<UserManager>().GetUser();
  if (!HasAny() || !player) return done();
  done_ = std::move(done);
  // Both flights are counted before the first one starts, so coins that land early can't run done_
  // while the gems still wait.
  flights_ = (coins_ > 0) + (gems_ > 0);
  Fly({GameCurrencyType::Gold, coins_, player->gold, *coinIcon, *ownCoins});
  Part second{GameCurrencyType::Gem, gems_, player->gems, *gemIcon, *ownGems};
  After(coins_ > 0 ? kBetweenFlights : 0, [this, second] { Fly(second); });
}

void WonCurrencies::Fly(const Part& part) {
  if (part.amount == 0) return;
  int icons = int(std::min<int64_t>(part.amount, mostIcons));
  part.icon.SetGrey(true);
  CurrencyFlight{.type = part.type,
                 .from = part.icon.Owner(),
                 .to = part.stock.Owner(),
                 .layer = Owner(),
                 .icons = icons,
                 .landed =
                     [this, part, icons](int left) {
                       // What is still in the air is missing from the label: 250 coins on 10 icons
                       // with 4 left are short by 100, and the last icon brings the exact balance.
                       ShowOwned(part, part.amount * left / icons);
                       if (left > 0 || --flights_ > 0) return;
                       Raise("hud-update");
                       // done_ is emptied before it runs, so it may itself start another Collect.
                       if (done_) std::exchange(done_, {})();
                     }}
      .Start();
}

void WonCurrencies::ShowOwned(const Part& part, int64_t missing) {
  EventDataCurrency shown{.type = part.type, .count = part.owned - missing};
  part.stock.SetText(NumberFormatter::ToSimpleK(double(shown.count)));
  Raise("currency-value", shown);
}

}  // namespace game
