#pragma once

#include <optional>
#include <string>

#include "wire/economy/stores.h"

// What a package costs, in the player's own currency where the phone's store has told it.
namespace game::prices {

// "$1.99"; else what the catalogue says. Empty without either.
std::string TextOf(const wire::Text& package, const wire::Text& cost, const wire::Text& currency);
inline std::string TextOf(const wire::StoreOption& option) {
  return TextOf(option.pkgId, option.cost, option.currency);
}

// A package of a big-bet room beside the largest pack of coins: what it would cost at that rate,
// and how many times its price that is. None where the two can't be compared.
struct Comparison {
  std::string oldPrice;
  int multiplier = 0;
};
std::optional<Comparison> Compare(const wire::StoreOption& option, const wire::StoreOption& largest,
                                  double largestPrice, const std::string& symbol);

}  // namespace game::prices
