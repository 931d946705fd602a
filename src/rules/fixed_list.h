/*
 * Keeps up to N values in an array inside the object, with a count that says how many of them are
 * live. Iteration and comparison stop at that count, and what lies behind it has no meaning.
 */
#pragma once

#include <algorithm>
#include <array>
#include <cassert>
#include <cstddef>
#include <initializer_list>

namespace rules {

// A list of at most N plain values that lives where it stands, without the heap.
template <class T, size_t N>
class FixedList {
 public:
  using value_type = T;
  using iterator = T*;
  using const_iterator = const T*;

  FixedList() = default;
  FixedList(std::initializer_list<T> items) {
    for (const T& item : items) push_back(item);
  }

  void push_back(const T& item) {
    // The caller keeps within N, since the list never grows.
    assert(size_ < N);
    items_[size_++] = item;
  }
  size_t size() const { return size_; }
  bool empty() const { return size_ == 0; }
  // Old values stay in the array until they are overwritten.
  void clear() { size_ = 0; }

  T* data() { return items_.data(); }
  const T* data() const { return items_.data(); }
  T* begin() { return data(); }
  T* end() { return data() + size_; }
  const T* begin() const { return data(); }
  const T* end() const { return data() + size_; }
  T& operator[](size_t index) { return items_[index]; }
  const T& operator[](size_t index) const { return items_[index]; }
  const T& front() const { return items_[0]; }
  // Needs a filled list; with size 0 the index would wrap around.
  const T& back() const { return items_[size_ - 1]; }

  bool operator==(const FixedList& other) const { return std::ranges::equal(*this, other); }

 private:
  std::array<T, N> items_;
  size_t size_ = 0;
};

}  // namespace rules
