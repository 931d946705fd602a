#pragma once

#include <functional>
#include <string>
#include <vector>

namespace game {

// Components that tell the same times.
struct Clockwork {
  std::vector<std::string_view> components;
  // What the server says of them now, in seconds.
  std::function<std::vector<double>()> truth;
  // They show none at times, because something can be had already.
  bool isSilentAtTimes = false;
};

// What is wrong with the countdowns that are on the screen now, such as "Ends in 4 h 59 m"; empty
// when all is well. A time that belongs to no clockwork is wrong, too.
std::string WrongCountdowns(const std::vector<Clockwork>& clockworks);

}  // namespace game
