#pragma once

#include <vector>

#include "wire/economy/gem_island.h"
#include "wire/record.h"

// What a document must be before a screen sees it, wherever it comes from.
namespace game {

// Records that are missing in a list become empty ones, because the others count by their place.
// Entries of a map without a record go: whoever asks for them learns that there is none.
void FillGaps(auto&) {}
template <class T>
void FillGaps(wire::Box<T>& box);
template <class T>
void FillGaps(wire::List<T>& list);
template <class K, class V>
void FillGaps(wire::OrderedMap<K, V>& map);
template <wire::Record T>
void FillGaps(T& record);

template <class T>
void FillGaps(wire::Box<T>& box) {
  if (box) FillGaps(*box);
}

template <class T>
void FillGaps(wire::List<T>& list) {
  for (T& item : list) {
    if constexpr (requires { item.Make(); }) item.Make();
    FillGaps(item);
  }
}

template <class K, class V>
void FillGaps(wire::OrderedMap<K, V>& map) {
  if constexpr (requires(V value) { value.Make(); }) {
    std::vector<K> missing;
    for (auto& [key, value] : map) {
      if (!value) missing.push_back(key);
    }
    for (const K& key : missing) map.erase(key);
  }
  for (auto& [key, value] : map) FillGaps(value);
}

template <wire::Record T>
void FillGaps(T& record) {
  [&]<auto... Members>(const wire::FieldList<Members...>&) { (FillGaps(record.*Members), ...); }
  (T::template wire<T>);
}

// Whether there is anything to show. A document without it is as good as none.
bool HasContent(const auto&) { return true; }
inline bool HasContent(const wire::GemIslandConfig& config) { return !config.islands.empty(); }

}  // namespace game
