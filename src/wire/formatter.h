/*
 * Builds one RecordPlan per record type at compile time: the text in front of each member, and
 * tables of functions that read, write or test it. WriteRecord and ReadRecord get the record as a
 * bare pointer with its plan; the functions in the tables cast it back and call the Write or Read
 * that fits the member. Nested records go through their own plans in the same way. The naming is a
 * template parameter, so nested values follow the style of the outer one. The structs at the end
 * force the code to be emitted.
 */
#pragma once

// Reading and writing of every kind of member. Include this only in the .cpp files that compile
// the formatters of a record list; see "wire/record.h".

#include <concepts>
#include <tuple>
#include <type_traits>
#include <utility>

#include "wire/json.h"
#include "wire/json_reader.h"
#include "wire/json_writer.h"
#include "wire/record.h"

namespace wire {

// How a record's members are called: by key on the wire, by name in stored games. Those have no
// null: missing texts and lists of plain values are empty, and missing maps, records and lists of
// records are left out.
enum class Naming {
  Keys,
  Names,
};

// What stands in front of a record's members, in one text.
template <size_t size, size_t count>
struct Prefixes {
  std::array<char, size> text{};
  // Prefix i runs from starts[i] to starts[i + 1]; the extra entry ends the last one.
  std::array<uint16_t, count + 1> starts{};
};

template <Naming naming>
class Formatter {
 public:
  static void Write(JsonWriter& out, bool value) { out.Bool(value); }
  static void Write(JsonWriter& out, int32_t value) { out.Number(int64_t(value)); }
  static void Write(JsonWriter& out, int64_t value) { out.Number(value); }
  static void Write(JsonWriter& out, float value) { out.Number(value); }
  static void Write(JsonWriter& out, const DateTime& value) { out.String(value.ToString()); }
  static void Write(JsonWriter& out, const Text& value) {
    value.IsNull() && naming == Naming::Keys ? out.Null() : out.String(value);
  }
  template <class Enum>
  requires std::is_enum_v<Enum>
  static void Write(JsonWriter& out, Enum value) { out.Number(int64_t(value)); }
  template <class T>
  static void Write(JsonWriter& out, const Box<T>& value) {
    value ? Write(out, *value) : out.Null();
  }
  template <class T>
  static void Write(JsonWriter& out, const List<T>& list) {
    if (list.IsNull() && naming == Naming::Keys) return out.Null();
    out.Raw('[');
    for (size_t i = 0; i < list.size(); ++i) {
      if (i > 0) out.Raw(',');
      Write(out, list[i]);
    }
    out.Raw(']');
  }
  template <class K, class V>
  static void Write(JsonWriter& out, const OrderedMap<K, V>& map) {
    if (map.IsNull()) return out.Null();
    // The brace goes out in place of the first comma. An empty map never gets there, so it writes
    // both braces at the end.
    char before = '{';
    for (const auto& [key, value] : map) {
      out.Raw(std::exchange(before, ','));
      WriteName(out, key);
      Write(out, value);
    }
    out.Raw(map.empty() ? "{}" : "}");
  }
  template <Record T>
  static void Write(JsonWriter& out, const T& record) {
    out.Members(&record, plan<T>);
  }

  static void Read(JsonReader& in, bool& value) { value = in.ReadBool(); }
  static void Read(JsonReader& in, int32_t& value) { value = in.ReadInteger<int32_t>(); }
  static void Read(JsonReader& in, int64_t& value) { value = in.ReadInteger<int64_t>(); }
  static void Read(JsonReader& in, float& value) { value = in.ReadFloat(); }
  static void Read(JsonReader& in, DateTime& value) { value = in.ReadDateTime(); }
  static void Read(JsonReader& in, Text& value) {
    in.TakeNull() ? value.SetNull() : in.ReadString(value);
  }
  template <class Enum>
  requires std::is_enum_v<Enum>
  static void Read(JsonReader& in, Enum& value) {
    // The number is read as 32 bits, so a smaller enum would cut it off silently. Whether the
    // number has an enumerator is not checked.
    static_assert(sizeof(Enum) == sizeof(int32_t));
    value = Enum(in.ReadInteger<int32_t>());
  }
  template <class T>
  static void Read(JsonReader& in, Box<T>& value) {
    // Drops an older value first, so that null in the text clears the box.
    value = nullptr;
    if (!in.TakeNull()) ReadFresh(in, value.Make());
  }
  template <class T>
  static void Read(JsonReader& in, List<T>& list) {
    if (in.TakeNull()) return list.SetNull();
    // Removes old elements and makes the list non-null, so that [] does not end up as null.
    list = List<T>::Empty();
    in.Expect('[');
    for (bool first = true; !in.TakeEnd(']', first); first = false) {
      if (first) list.reserve(8);
      ReadFresh(in, list.emplace_back());
    }
  }
  template <class K, class V>
  static void Read(JsonReader& in, OrderedMap<K, V>& map) {
    if (in.TakeNull()) return map.SetNull();
    // The entries are gathered here and handed over together, so the map is untouched if one of
    // them fails to read.
    std::vector<std::pair<K, V>> entries;
    in.Expect('{');
    for (bool first = true; !in.TakeEnd('}', first); first = false) {
      if (first) entries.reserve(8);
      auto& [key, value] = entries.emplace_back();
      ReadName(in, key);
      ReadFresh(in, value);
    }
    map = OrderedMap<K, V>(std::move(entries));
  }
  template <Record T>
  static void Read(JsonReader& in, T& record) {
    // Keys missing from the text leave their members alone, so old values have to go first.
    record = T();
    ReadFresh(in, record);
  }

  // The same into a value that still has its zero value.
  static void ReadFresh(JsonReader& in, auto& value) { Read(in, value); }
  // For records the constraint makes this overload win over the one above, which saves assigning
  // an empty T to a value that is new anyway.
  template <Record T>
  static void ReadFresh(JsonReader& in, T& record) {
    in.ReadMembers(&record, plan<T>);
  }

 private:
  static void WriteName(JsonWriter& out, const Text& key) {
    out.String(key);
    out.Raw(':');
  }
  // JSON allows only strings as names, so a number gets quotes: 7 is written as "7":.
  template <std::integral K>
  static void WriteName(JsonWriter& out, K key) {
    out.Raw('"');
    out.Number(int64_t(key));
    out.Raw("\":");
  }
  static void ReadName(JsonReader& in, Text& key) {
    in.ReadString(key);
    in.Expect(':');
  }
  template <std::integral K>
  static void ReadName(JsonReader& in, K& key) {
    key = in.ReadIntegerName<K>();
  }

  // Calls Read and not ReadFresh, because a key can come twice in one text and the member then
  // already holds a value. The last one wins.
  template <class T, auto Member>
  static void ReadMember(JsonReader& in, void* record) {
    Read(in, static_cast<T*>(record)->*Member);
  }
  template <class T, auto Member>
  static void WriteMember(JsonWriter& out, const void* record) {
    Write(out, static_cast<const T*>(record)->*Member);
  }

  // Takes what no overload below fits, such as numbers, texts and lists of plain values. Those are
  // written even when they are null.
  static bool IsAbsent(const auto&) { return false; }
  template <class T>
  static bool IsAbsent(const Box<T>& value) {
    return !value;
  }
  template <class K, class V>
  static bool IsAbsent(const OrderedMap<K, V>& map) {
    return map.IsNull();
  }
  template <Record T>
  static bool IsAbsent(const List<T>& list) {
    return list.IsNull();
  }
  template <class T>
  static bool IsAbsent(const List<Box<T>>& list) {
    return list.IsNull();
  }
  template <class T, auto Member>
  static bool IsMemberAbsent(const void* record) {
    return IsAbsent(static_cast<const T*>(record)->*Member);
  }

  // Calling the lambda with the field list of T unpacks its members. The tables below do the same,
  // so index i means the same member in all of them.
  template <class T>
  static constexpr auto names = []<auto... Members>(const FieldList<Members...>& fields) {
    if constexpr (naming == Naming::Keys) return fields.keys;
    return std::array{MemberName<Members>()...};
  }
  (T::template wire<T>);

  template <class T>
  static constexpr auto prefixes = [] {
    constexpr size_t size = [] {
      size_t sum = 0;
      // Four characters come on top of each name: the brace or comma, two quotes and the colon.
      for (std::string_view name : names<T>) sum += name.size() + 4;
      return sum;
    }();
    Prefixes<size, names<T>.size()> result;
    size_t at = 0;
    for (size_t i = 0; i < names<T>.size(); ++i) {
      result.text[at++] = i == 0 ? '{' : ',';
      result.text[at++] = '"';
      for (char c : names<T>[i]) result.text[at++] = c;
      result.text[at++] = '"';
      result.text[at++] = ':';
      // The keys PK and TX give the text {"PK":,"TX": with the starts 0, 6 and 12. The offsets
      // have 16 bits, so the prefixes of one record may take 65535 characters together.
      result.starts[i + 1] = uint16_t(at);
    }
    return result;
  }();

  template <class T>
  static constexpr auto readers = []<auto... Members>(const FieldList<Members...>&) {
    return std::array{&ReadMember<T, Members>...};
  }
  (T::template wire<T>);
  template <class T>
  static constexpr auto writers = []<auto... Members>(const FieldList<Members...>&) {
    return std::array{&WriteMember<T, Members>...};
  }
  (T::template wire<T>);

  template <class T>
  static constexpr auto absent = []<auto... Members>(const FieldList<Members...>&) {
    return std::array{&IsMemberAbsent<T, Members>...};
  }
  (T::template wire<T>);
  // Under Keys a null is written as null, so the plan needs no table for leaving members out.
  template <class T>
  static constexpr auto AbsentTable() {
    if constexpr (naming == Naming::Keys)
      return nullptr;
    else
      return absent<T>.data();
  }

 public:
  // Only points into the static tables above, so it stays valid for the whole run and reads and
  // writes of T share it.
  template <class T>
  static constexpr RecordPlan plan{prefixes<T>.text.data(), prefixes<T>.starts.data(),
                                   readers<T>.data(), writers<T>.data(),
                                   AbsentTable<T>(), names<T>.size()};
};

template <Naming naming, class T>
bool ReadFresh(std::string_view text, T& record, std::string* error) {
  // ReadRecord fills members as it goes, and a failure halfway would leave a mix of old and new
  // ones. `error` is written only on failure.
  T fresh;
  if (!ReadRecord(text, &fresh, Formatter<naming>::template plan<T>, error)) return false;
  record = std::move(fresh);
  return true;
}

template <class T>
std::string ToJson(const T& record) {
  return WriteRecord(&record, Formatter<Naming::Keys>::plan<T>);
}
template <class T>
bool FromJson(std::string_view text, T& record, std::string* error) {
  return ReadFresh<Naming::Keys>(text, record, error);
}
template <class T>
std::string ToNamedJson(const T& record) {
  return WriteRecord(&record, Formatter<Naming::Names>::plan<T>);
}
template <class T>
bool FromNamedJson(std::string_view text, T& record, std::string* error) {
  return ReadFresh<Naming::Names>(text, record, error);
}

// Instantiated once per record list. Its table refers to the operations of every record, which
// makes the compiler emit them for all other files.
template <class List>
struct Formatters;
template <class... T>
struct Formatters<Records<T...>> {
  static const std::tuple<decltype(&ToJson<T>)..., decltype(&FromJson<T>)...> operations;
};
// Explicitly instantiating the struct also instantiates this definition, and taking the addresses
// then instantiates the functions.
template <class... T>
const std::tuple<decltype(&ToJson<T>)..., decltype(&FromJson<T>)...>
    Formatters<Records<T...>>::operations{&ToJson<T>..., &FromJson<T>...};

// The same for the member names. A list needs its own instantiation of this one, as Formatters
// covers only the keys.
template <class List>
struct NamedFormatters;
template <class... T>
struct NamedFormatters<Records<T...>> {
  static const std::tuple<decltype(&ToNamedJson<T>)..., decltype(&FromNamedJson<T>)...> operations;
};
template <class... T>
const std::tuple<decltype(&ToNamedJson<T>)..., decltype(&FromNamedJson<T>)...>
    NamedFormatters<Records<T...>>::operations{&ToNamedJson<T>..., &FromNamedJson<T>...};

}  // namespace wire
