#pragma once

#include <string>
#include <string_view>

namespace game {

// How people write their currency.
class CurrencyHelper {
 public:
  // The symbol of a code in capitals ("EUR"), perhaps with a blank at its end; empty for a code
  // that is not known.
  static std::string GetCurrencySymbol(std::string_view code);
};

}  // namespace game
