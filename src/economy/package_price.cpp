/*
 * Reads the price from the last part of a package id.
 */
#include "economy/package_price.h"

#include <charconv>

#include "engine/characters.h"

namespace game {

std::optional<PackagePrice> PackagePrice::Of(std::string_view package) {
  // Without an underscore rfind gives npos, and npos + 1 is 0, so the whole id is read.
  std::string_view text = package.substr(package.rfind('_') + 1);
  if (text.size() < 4) return {};
  PackagePrice price{.currency = characters::Upper(text.substr(text.size() - 3))};
  const char* end = text.data() + text.size() - 3;
  auto [stop, error] = std::from_chars(text.data(), end, price.amount);
  // The digits must fill everything before the currency: "49xusd" gives nothing.
  if (error != std::errc() || stop != end) return {};
  return price;
}

}  // namespace game
