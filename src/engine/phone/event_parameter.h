#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

namespace engine {

// A named value of an analytics event.
struct EventParameter {
  std::string name;
  std::variant<std::string, int64_t, double> value;
};
using EventParameters = std::vector<EventParameter>;

}  // namespace engine
