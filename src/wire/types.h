#pragma once

#include <algorithm>
#include <concepts>
#include <cstddef>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace wire {

// A string that can be null. Null reads as the empty text; anything with characters is not null.
class Text : public std::string {
 public:
  Text() = default;
  Text(std::string value) : std::string(std::move(value)), present_(true) {}
  Text(std::string_view value) : std::string(value), present_(true) {}
  Text(const char* value) : std::string(value), present_(true) {}

  bool IsNull() const { return !present_ && empty(); }
  void SetNull() { *this = Text(); }

 private:
  bool present_ = false;
};

// Both sides are deduced, so that comparing with plain strings never converts them to Text.
template <std::same_as<Text> A, std::same_as<Text> B>
bool operator==(const A& a, const B& b) {
  return a.IsNull() == b.IsNull() && a.compare(b) == 0;
}

// A list that can be null. Null reads as an empty list; a list with elements is not null.
template <class T>
class List : public std::vector<T> {
 public:
  List() = default;
  List(std::vector<T> items) : std::vector<T>(std::move(items)), present_(true) {}
  List(std::initializer_list<T> items) : std::vector<T>(items), present_(true) {}
  static List Empty() { return List(std::vector<T>()); }

  bool IsNull() const { return !present_ && this->empty(); }
  void SetNull() { *this = List(); }
  bool operator==(const List& other) const {
    return IsNull() == other.IsNull() &&
           static_cast<const std::vector<T>&>(*this) == static_cast<const std::vector<T>&>(other);
  }

 private:
  bool present_ = false;
};

// A record held by reference on the other side, so it can be null. Copies are deep.
template <class T>
class Box {
 public:
  Box() = default;
  Box(std::nullptr_t) {}
  Box(T value) : value_(new T(std::move(value))) {}
  Box(const Box& other) : value_(other.value_ ? new T(*other.value_) : nullptr) {}
  Box(Box&& other) noexcept : value_(std::exchange(other.value_, nullptr)) {}
  Box& operator=(Box other) noexcept {
    std::swap(value_, other.value_);
    return *this;
  }
  ~Box() { delete value_; }

  bool IsNull() const { return !value_; }
  explicit operator bool() const { return value_ != nullptr; }
  // The record; made when there is none.
  T& Make() {
    if (!value_) value_ = new T();
    return *value_;
  }
  T* get() const { return value_; }
  T& operator*() const { return *value_; }
  T* operator->() const { return value_; }
  bool operator==(const Box& other) const {
    return value_ && other.value_ ? *value_ == *other.value_ : value_ == other.value_;
  }

 private:
  // Bare, because hundreds of these stand in headers, and std::unique_ptr compiles slowly.
  T* value_ = nullptr;
};

// The rows that are there. A null list stays null.
template <class T>
List<T> Filled(const List<Box<T>>& sent) {
  if (sent.IsNull()) return {};
  auto rows = List<T>::Empty();
  for (const auto& row : sent) {
    if (row) rows.push_back(*row);
  }
  return rows;
}

// For each key the position of the first equal one. For keys of type Text, int32_t and int64_t.
template <class K>
std::vector<size_t> FindFirstOfEach(const std::vector<const K*>& keys);

// A map that keeps the order in which keys were first put in, and that can be null like a List.
// Look-up walks short maps and is meant for the few dozen entries that documents hold.
template <class K, class V>
class OrderedMap {
 public:
  using Entry = std::pair<K, V>;
  using iterator = typename std::vector<Entry>::iterator;
  using const_iterator = typename std::vector<Entry>::const_iterator;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Entry> entries) : present_(true) {
    for (const Entry& entry : entries) (*this)[entry.first] = entry.second;
  }
  // Of entries with the same key, the first one's place and the last one's value stay. Meant for
  // outside input: unlike adding one by one, it stays fast for any number of entries.
  explicit OrderedMap(std::vector<Entry> entries) : present_(true) {
    std::vector<const K*> keys;
    for (const Entry& entry : entries) keys.push_back(&entry.first);
    std::vector<size_t> first = FindFirstOfEach(keys);
    for (size_t i = 0; i < entries.size(); ++i) {
      if (first[i] != i) entries[first[i]].second = std::move(entries[i].second);
    }
    entries_.reserve(entries.size());
    for (size_t i = 0; i < entries.size(); ++i) {
      if (first[i] == i) entries_.push_back(std::move(entries[i]));
    }
  }
  static OrderedMap Empty() { return OrderedMap(std::initializer_list<Entry>()); }

  bool IsNull() const { return !present_ && entries_.empty(); }
  void SetNull() { *this = OrderedMap(); }
  bool empty() const { return entries_.empty(); }
  size_t size() const { return entries_.size(); }
  void clear() {
    entries_.clear();
    present_ = true;
  }

  iterator begin() { return entries_.begin(); }
  iterator end() { return entries_.end(); }
  const_iterator begin() const { return entries_.begin(); }
  const_iterator end() const { return entries_.end(); }

  template <class Q>
  iterator find(const Q& key) {
    return std::find_if(begin(), end(), [&](const Entry& entry) { return entry.first == key; });
  }
  template <class Q>
  const_iterator find(const Q& key) const {
    return std::find_if(begin(), end(), [&](const Entry& entry) { return entry.first == key; });
  }
  template <class Q>
  bool contains(const Q& key) const {
    return find(key) != end();
  }
  // The value of the key, or nothing.
  template <class Q>
  const V* Get(const Q& key) const {
    auto at = find(key);
    return at == end() ? nullptr : &at->second;
  }
  template <class Q>
  V* Get(const Q& key) {
    auto at = find(key);
    return at == end() ? nullptr : &at->second;
  }
  V& operator[](const K& key) {
    auto at = find(key);
    if (at != end()) return at->second;
    present_ = true;
    return entries_.emplace_back(key, V()).second;
  }
  template <class Q>
  size_t erase(const Q& key) {
    auto at = find(key);
    if (at == end()) return 0;
    entries_.erase(at);
    return 1;
  }
  bool operator==(const OrderedMap& other) const {
    return IsNull() == other.IsNull() && entries_ == other.entries_;
  }

 private:
  std::vector<Entry> entries_;
  bool present_ = false;
};

}  // namespace wire
