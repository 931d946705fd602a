/*
 * Turns package prices into text and works out how a package compares with the largest coin pack.
 * Prices arrive as text, so they are parsed first, and anything unusable counts as 0, which
 * Compare answers with no result or a zero worth.
 */
#include "economy/store/store_prices.h"

#include <charconv>
#include <cmath>
#include <cstdio>

#include "foundation/number_formatter.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"

namespace game::prices {
namespace {

// 0 for what is no number.
double Number(const std::string& text) {
  double value = 0;
  // On failure from_chars leaves value at 0. It accepts "inf" and "nan" as numbers, hence the
  // check for a finite one.
  std::from_chars(text.data(), text.data() + text.size(), value);
  return std::isfinite(value) ? value : 0;
}

std::string Short(double price) {
  if (price >= 1000) return NumberFormatter::ToSimpleK(price);
  char text[32];
  std::snprintf(text, sizeof(text), "%.2f", price);
  return text;
}

}  // namespace

std::string TextOf(const wire::Text& package, const wire::Text& cost, const wire::Text& currency) {
  std::string local = YRPlayerPrefs::GetString(Prefs::StorePrice + package);
  if (!local.empty() || cost.empty() || currency.empty()) return local;
  return cost + " " + currency;
}

std::optional<Comparison> Compare(const wire::StoreOption& option, const wire::StoreOption& largest,
                                  double largestPrice, const std::string& symbol) {
  double cost = Number(option.cost);
  // Both are divided by below.
  if (largest.grant <= 0 || cost <= 0) return {};
  // Say a package of 5000 costs 2 and the largest pack gives 10000 for 10. The share is 0.5, the
  // worth 5, and 5 / 2 rounds up to a multiplier of 3.
  double share = double(option.grant) / double(largest.grant);
  double worth = Number(largest.cost) * share;
  // Like the price beside it, that of the catalogue names its currency behind it.
  std::string oldPrice = largestPrice > 0 ? symbol + Short(largestPrice * share)
                                          : Short(worth) + " " + largest.currency;
  return Comparison{.oldPrice = oldPrice, .multiplier = int(std::ceil(worth / cost))};
}

}  // namespace game::prices
