#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "wire/types.h"

namespace game {

// A map by the ids of people, for thousands of them. It keeps the order in which ids were first put
// in; a new value takes the old one's place.
template <class Value>
class IdMap {
 public:
  using Entry = std::pair<wire::Text, Value>;

  auto begin() { return entries_.begin(); }
  auto end() { return entries_.end(); }
  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }
  bool empty() const { return entries_.empty(); }
  size_t size() const { return entries_.size(); }

  Value& operator[](std::string_view id) {
    auto [place, isNew] = places_.try_emplace(std::string(id), entries_.size());
    if (isNew) entries_.emplace_back(id, Value());
    return entries_[place->second].second;
  }
  // None when there is no such id.
  const Value* Get(std::string_view id) const {
    auto place = places_.find(id);
    return place == places_.end() ? nullptr : &entries_[place->second].second;
  }
  Value* Get(std::string_view id) { return const_cast<Value*>(std::as_const(*this).Get(id)); }
  bool contains(std::string_view id) const { return places_.contains(id); }

  size_t erase(std::string_view id) {
    auto place = places_.find(id);
    if (place == places_.end()) return 0;
    size_t gone = place->second;
    places_.erase(place);
    entries_.erase(entries_.begin() + std::ptrdiff_t(gone));
    for (size_t i = gone; i < entries_.size(); ++i) places_.find(entries_[i].first)->second = i;
    return 1;
  }
  // For an id that is there.
  void MoveToFront(std::string_view id) {
    size_t old = places_.find(id)->second;
    std::rotate(entries_.begin(), entries_.begin() + std::ptrdiff_t(old),
                entries_.begin() + std::ptrdiff_t(old) + 1);
    for (size_t i = 0; i <= old; ++i) places_.find(entries_[i].first)->second = i;
  }
  void clear() {
    entries_.clear();
    places_.clear();
  }

 private:
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  std::vector<Entry> entries_;
  std::unordered_map<std::string, size_t, Hash, std::equal_to<>> places_;
};

}  // namespace game
