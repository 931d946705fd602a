#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace game {

// What a package of the store costs, as its id tells: "any_package_499usd" stands for 499 USD.
struct PackagePrice {
  int amount = 0;
  std::string currency;

  // Nothing for an id of another shape.
  static std::optional<PackagePrice> Of(std::string_view package);
};

}  // namespace game
