/*
 * Builds records with repeatable random content for tests. Filled creates a record and hands it to
 * a Filler, which walks the record's field list and picks a Fill overload for each member, going
 * down into boxes, lists, maps and nested records. All draws come from one generator, so adding or
 * reordering members changes the values that follow.
 */
#pragma once

#include <random>
#include <string>
#include <type_traits>

#include "wire/date_time.h"
#include "wire/record.h"

namespace wire {

// Puts made-up values into every member of a record, the same ones for the same seed.
class Filler {
 public:
  explicit Filler(uint32_t seed = 1) : random_(seed) {}

  // Kept out of line, because every record calls them for every member.
  [[gnu::noinline]] void Fill(bool& value) { value = Below(2) == 1; }
  // The random shift spreads values over small and large magnitudes, and the sign survives it.
  [[gnu::noinline]] void Fill(int32_t& value) { value = int32_t(random_()) >> Below(32); }
  [[gnu::noinline]] void Fill(int64_t& value) {
    value = int64_t(random_() * uint64_t(random_())) >> Below(64);
  }
  [[gnu::noinline]] void Fill(float& value) { value = float(Below(100000)) / float(1 + Below(64)); }
  [[gnu::noinline]] void Fill(DateTime& value) {
    value.time = std::chrono::seconds(Below(1u << 31)) + std::chrono::hours(17'000'000);
    value.kind = DateTime::Kind::Utc;
  }
  [[gnu::noinline]] void Fill(Text& value) {
    static constexpr std::string_view kPieces[] = {
        "a",     "Mia", "dice_12", "GOLD", " ", "1234567", "Zoë", "https://cdn.example.com/p/",
        "/x.png"};
    // Starting from "" makes the text non-null before pieces are added.
    value = "";
    for (uint32_t count = 1 + Below(3); count > 0; --count) {
      value += kPieces[Below(std::size(kPieces))];
    }
  }
  // Gives 0 to 4, whether or not the enum names that value.
  template <class Enum>
  requires std::is_enum_v<Enum>
  void Fill(Enum& value) { value = Enum(Below(5)); }
  // The box is made each time, so a type that contains itself through boxes would recurse without
  // end.
  template <class T>
  void Fill(Box<T>& value) {
    Fill(value.Make());
  }
  template <class T>
  void Fill(List<T>& list) {
    list = List<T>::Empty();
    for (uint32_t count = 1 + Below(6); count > 0; --count) Fill(list.emplace_back());
  }
  template <class K, class V>
  void Fill(OrderedMap<K, V>& map) {
    map = OrderedMap<K, V>::Empty();
    for (uint32_t count = 1 + Below(6); count > 0; --count) {
      // A repeated key fills the same entry again, so the map can end up smaller than count.
      K key;
      Fill(key);
      Fill(map[key]);
    }
  }
  template <Record T>
  void Fill(T& record) {
    FillMembers(record, T::template wire<T>);
  }

 private:
  // The limit must not be zero, because it is a divisor.
  [[gnu::noinline]] uint32_t Below(uint32_t limit) { return uint32_t(random_() % limit); }
  template <class T, auto... Members>
  void FillMembers(T& record, const FieldList<Members...>&) {
    (Fill(record.*Members), ...);
  }

  std::mt19937 random_;
};

template <class T>
T Filled(uint32_t seed = 1) {
  T record;
  Filler(seed).Fill(record);
  return record;
}

}  // namespace wire
