/*
 * Finds, for each key in a list, the position of the first equal key: by pairwise search when the
 * list is short, by sorting positions when it is long.
 */
#include "wire/types.h"

#include <cstdint>
#include <numeric>

namespace wire {

template <class K>
std::vector<size_t> FindFirstOfEach(const std::vector<const K*>& keys) {
  std::vector<size_t> first(keys.size());
  std::iota(first.begin(), first.end(), size_t(0));
  if (keys.size() <= 16) {
    for (size_t i = 1; i < keys.size(); ++i) {
      first[i] = 0;
      while (*keys[first[i]] != *keys[i]) ++first[i];
    }
    return first;
  }
  std::vector<size_t> order = first;
  // The sort is stable, so among equal keys the lowest position leads and is handed along the run:
  // keys b, a, b give 0, 1, 0.
  std::stable_sort(order.begin(), order.end(),
                   [&](size_t a, size_t b) { return *keys[a] < *keys[b]; });
  for (size_t i = 1; i < order.size(); ++i) {
    if (*keys[order[i - 1]] == *keys[order[i]]) first[order[i]] = first[order[i - 1]];
  }
  return first;
}

template std::vector<size_t> FindFirstOfEach(const std::vector<const Text*>&);
template std::vector<size_t> FindFirstOfEach(const std::vector<const int32_t*>&);
template std::vector<size_t> FindFirstOfEach(const std::vector<const int64_t*>&);

}  // namespace wire
