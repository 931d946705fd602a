#pragma once

#include <cstdint>
#include <string>

namespace game {

// Large numbers in little room.
class NumberFormatter {
 public:
  // 1500 is "1.5K"; at most two decimals.
  static std::string ToSimpleK(double number);
  // 1234567 is "1,234,567".
  static std::string WithThousands(int64_t number);
  // Without zeros at the end, and without the point that they leave there.
  static std::string TrimEnd(std::string value);
};

}  // namespace game
