/*
 * Turns numbers into short text, with a unit suffix or with commas between the thousands.
 */
#include "foundation/number_formatter.h"

#include <cmath>
#include <cstdio>

namespace game {

std::string NumberFormatter::ToSimpleK(double number) {
  struct Unit {
    double size;
    const char* suffix;
  };
  constexpr Unit kUnits[] = {{1e9, "B"}, {1e6, "M"}, {1e3, "K"}, {1, ""}};
  double amount = std::abs(number);
  // The largest unit that fits wins, and 1 ends the search: 1500 takes K, becomes "1.50" and is
  // trimmed to "1.5K".
  const Unit* unit = kUnits;
  while (unit->size > 1 && amount < unit->size) ++unit;

  // Half a hundredth goes up, also where the nearest double lies just below it, as for 1.005.
  double rounded = std::floor(amount / unit->size * 100 + 0.5 + 1e-9) / 100;
  // Even the largest double, divided by 1e9, has 300 digits before the point.
  char digits[400];
  std::snprintf(digits, sizeof digits, "%.2f", rounded);
  return (number < 0 ? "-" : "") + TrimEnd(digits) + unit->suffix;
}

std::string NumberFormatter::WithThousands(int64_t number) {
  std::string text = std::to_string(number);
  // The sign is no digit: -123456 becomes "-123,456", without a comma after the minus.
  int first = number < 0 ? 1 : 0;
  for (int at = int(text.size()) - 3; at > first; at -= 3) text.insert(size_t(at), ",");
  return text;
}

std::string NumberFormatter::TrimEnd(std::string value) {
  value.erase(value.find_last_not_of('0') + 1);
  if (value.ends_with('.')) value.pop_back();
  return value;
}

}  // namespace game
