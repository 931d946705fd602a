#pragma once

// Records are plain structs that travel as JSON. A record lists its members once, in their order
// on the wire; reading and writing are derived from that list.
//
//   // turn.h
//   struct DiceRoll {
//     int32_t activeIndex = 0;
//     Text skin;                    // strings can be null
//     List<int32_t> dices;          // so can lists and maps (OrderedMap)
//     Box<PlayerInfo> player;       // and records, when they are held in a Box
//     Country country;              // a record held by value: null is an error when reading
//
//     template <class T>            // the record, named later: only its formatters work this out
//     static constexpr auto wire = Fields(
//         Field<&T::activeIndex>("AI"),
//         Field<&T::skin>("SK"),
//         Field<&T::dices>("DS"),
//         Field<&T::player>("PL"),
//         Field<&T::country>());                 // without a key: the member's own name
//   };
//   using DiceRollMessage = Message<DiceRoll>;   // the envelope, with the record as Payload
//
//   using TurnRecords = Records<DiceRoll, DiceRollMessage>;   // closes the header
//
//   // turn.cpp: the only place that compiles the formatters of these records
//   #include "wire/turn.h"
//   #include "wire/formatter.h"
//   template struct wire::Formatters<wire::TurnRecords>;
//
// To add a record, write the struct and put its name into the list that closes its header; a new
// header's list also goes into the records.h of its folder, which tests go through. Any code may
// then call ToJson(record) and FromJson(text, record) of "wire/json.h".
//
// - Every member is written, in the listed order. A member that is not listed stays off the wire.
// - A record that derives from another ends its list with the fields of its base:
//   Fields(Field<&T::allowed>("AHE"), Base<YRMessage>()).
// - Members are strings, int32_t, int64_t, float, bool, DateTime, enums of 32 bits (written as
//   numbers), records, and List, OrderedMap or Box of any of these.

#include <array>
#include <cstddef>
#include <cstdint>
#include <string_view>

#include "wire/types.h"

namespace wire {

// The members of a record as pointers, with the key of each one.
template <auto... Members>
struct FieldList {
  std::array<std::string_view, sizeof...(Members)> keys;
};

// The name of a member, taken from the pointer to it.
template <auto Member>
consteval std::string_view MemberName() {
  std::string_view text = __PRETTY_FUNCTION__;  // "... Member = &wire::DiceRoll::dices; ..."
  text.remove_prefix(text.find('&'));
  text = text.substr(0, text.find_first_of(";]"));
  return text.substr(text.rfind(':') + 1);
}

template <auto Member>
consteval FieldList<Member> Field(std::string_view key = MemberName<Member>()) {
  return {{key}};
}

template <class T>
consteval auto Base() {
  return T::template wire<T>;
}

template <auto... Members>
consteval FieldList<Members...> Fields(FieldList<Members>... fields) {
  return {{fields.keys[0]...}};
}

template <auto... A, auto... B>
consteval FieldList<A..., B...> Join(const FieldList<A...>& a, const FieldList<B...>& b) {
  FieldList<A..., B...> joined;
  for (size_t i = 0; i < sizeof...(A); ++i) joined.keys[i] = a.keys[i];
  for (size_t i = 0; i < sizeof...(B); ++i) joined.keys[sizeof...(A) + i] = b.keys[i];
  return joined;
}

// Own fields, followed by those of the base.
template <class First, class... More>
consteval auto Fields(First first, More... more) {
  if constexpr (sizeof...(More) == 0) {
    return first;
  } else {
    return Join(first, Fields(more...));
  }
}

template <class T>
concept Record = requires {
  T::template wire<T>.keys;
};

// The records of a header or of a folder.
template <class... T>
struct Records {};

template <class... Lists>
struct JoinRecords;
template <class... A>
struct JoinRecords<Records<A...>> {
  using type = Records<A...>;
};
template <class... A, class... B, class... More>
struct JoinRecords<Records<A...>, Records<B...>, More...>
    : JoinRecords<Records<A..., B...>, More...> {};
template <class... Lists>
using AllRecords = typename JoinRecords<Lists...>::type;

}  // namespace wire
