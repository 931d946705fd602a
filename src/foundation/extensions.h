#pragma once

#include <algorithm>
#include <vector>

namespace game {

// The elements from position `start` to the end.
template <class T>
std::vector<T> Splice(const std::vector<T>& source, int start) {
  auto first = std::clamp<std::ptrdiff_t>(start, 0, std::ssize(source));
  return {source.begin() + first, source.end()};
}

}  // namespace game
