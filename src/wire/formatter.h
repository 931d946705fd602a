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

// How a record's members are called: by key on the wire, by name in stored games.
enum class Naming { Keys,
                    Names };

// One record's texts that stand in front of its members: {"AI": ,"ND": and so on.
template <Record T, Naming naming>
struct NamePieces {
  template <auto... Members>
  static consteval auto Names(const FieldList<Members...>& fields) {
    if constexpr (naming == Naming::Keys) return fields.keys;
    return std::array{MemberName<Members>()...};
  }
  static constexpr auto names = Names(T::wire);
  static constexpr size_t count = names.size();

  static constexpr size_t TotalSize() {
    size_t size = 0;
    for (std::string_view name : names) size += name.size() + 4;
    return size;
  }
  struct Chars {
    std::array<char, TotalSize()> chars{};
    std::array<uint16_t, count + 1> starts{};
  };
  static constexpr Chars text = [] {
    Chars result;
    size_t at = 0;
    for (size_t i = 0; i < count; ++i) {
      result.chars[at++] = i == 0 ? '{' : ',';
      result.chars[at++] = '"';
      for (char c : names[i]) result.chars[at++] = c;
      result.chars[at++] = '"';
      result.chars[at++] = ':';
      result.starts[i + 1] = uint16_t(at);
    }
    return result;
  }();

  template <size_t i>
  static constexpr std::string_view Piece() {
    return {text.chars.data() + text.starts[i], size_t(text.starts[i + 1] - text.starts[i])};
  }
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
    value.IsNull() ? out.Null() : out.String(value);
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
    if (list.IsNull()) return out.Null();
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
    WriteMembers(out, record, T::wire);
    out.Raw('}');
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
    static_assert(sizeof(Enum) == sizeof(int32_t));
    value = Enum(in.ReadInteger<int32_t>());
  }
  template <class T>
  static void Read(JsonReader& in, Box<T>& value) {
    value = nullptr;
    if (!in.TakeNull()) ReadFresh(in, value.Make());
  }
  template <class T>
  static void Read(JsonReader& in, List<T>& list) {
    if (in.TakeNull()) return list.SetNull();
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
    record = T();
    ReadFresh(in, record);
  }

  // The same into a value that still has its zero value.
  static void ReadFresh(JsonReader& in, auto& value) { Read(in, value); }
  template <Record T>
  static void ReadFresh(JsonReader& in, T& record) {
    static constexpr auto readers = MemberReaders<T>(T::wire);
    using Pieces = NamePieces<T, naming>;
    if (in.TakeNull()) throw JsonError{"typecode is null, struct not supported"};
    ReadMembers(
        in, &record,
        {Pieces::text.chars.data(), Pieces::text.starts.data(), readers.data(), readers.size()});
  }

 private:
  using MemberReader = void (*)(JsonReader&, void*);
  // What reading needs to know of a record, without its type.
  struct Plan {
    const char* text;
    const uint16_t* starts;
    const MemberReader* readers;
    size_t count;

    // The name with what stands around it: ,"ND":
    std::string_view Piece(size_t i) const {
      return {text + starts[i], size_t(starts[i + 1] - starts[i])};
    }
    std::string_view Name(size_t i) const { return Piece(i).substr(2, Piece(i).size() - 4); }
    // Senders mostly keep the order, so the search starts behind the member read last.
    size_t Find(std::string_view name, size_t from) const {
      for (size_t i = from; i < count; ++i) {
        if (Name(i) == name) return i;
      }
      for (size_t i = 0; i < from; ++i) {
        if (Name(i) == name) return i;
      }
      return count;
    }
  };

  static void WriteName(JsonWriter& out, const Text& key) {
    out.String(key);
    out.Raw(':');
  }
  template <std::integral K>
  static void WriteName(JsonWriter& out, K key) {
    out.Raw('"');
    out.Number(int64_t(key));
    out.Raw("\":");
  }
  template <Record T, auto... Members>
  static void WriteMembers(JsonWriter& out, const T& record, const FieldList<Members...>&) {
    [&]<size_t... i>(std::index_sequence<i...>) {
      ((out.Raw(NamePieces<T, naming>::template Piece<i>()), Write(out, record.*Members)), ...);
    }
    (std::make_index_sequence<sizeof...(Members)>());
  }

  static void ReadName(JsonReader& in, Text& key) {
    in.ReadString(key);
    in.Expect(':');
  }
  template <std::integral K>
  static void ReadName(JsonReader& in, K& key) {
    key = in.ReadIntegerName<K>();
  }
  template <Record T, auto... Members>
  static consteval auto MemberReaders(const FieldList<Members...>&) {
    return std::array<MemberReader, sizeof...(Members)>{
        [](JsonReader& in, void* record) { Read(in, static_cast<T*>(record)->*Members); }...};
  }
  static void ReadMembers(JsonReader& in, void* record, const Plan& plan) {
    size_t next = 0;
    bool first = true;
    while (true) {
      // The usual case: the next member follows without a blank.
      if (next < plan.count && first == (next == 0) && in.TakeExactly(plan.Piece(next))) {
        plan.readers[next++](in, record);
        first = false;
        continue;
      }
      if (first) in.Expect('{');
      if (in.TakeEnd('}', first)) return;
      first = false;
      size_t index = plan.Find(in.ReadRawName(), next);
      if (index == plan.count) {
        in.SkipValue();
      } else {
        plan.readers[index](in, record);
        next = index + 1;
      }
    }
  }
};

template <Naming naming, class T>
std::string Serialize(const T& record) {
  JsonWriter out;
  Formatter<naming>::Write(out, record);
  return out.Take();
}

template <Naming naming, class T>
bool Deserialize(std::string_view text, T& record, std::string* error) {
  try {
    JsonReader in(text);
    T fresh;
    Formatter<naming>::ReadFresh(in, fresh);
    record = std::move(fresh);
    return true;
  } catch (const JsonError& problem) {
    if (error) *error = problem.message;
    return false;
  }
}

template <class T>
std::string ToJson(const T& record) {
  return Serialize<Naming::Keys>(record);
}
template <class T>
bool FromJson(std::string_view text, T& record, std::string* error) {
  return Deserialize<Naming::Keys>(text, record, error);
}
template <class T>
std::string ToNamedJson(const T& record) {
  return Serialize<Naming::Names>(record);
}
template <class T>
bool FromNamedJson(std::string_view text, T& record, std::string* error) {
  return Deserialize<Naming::Names>(text, record, error);
}

// Instantiated once per record list. Its table refers to the operations of every record, which
// makes the compiler emit them for all other files.
template <class List>
struct Formatters;
template <class... T>
struct Formatters<Records<T...>> {
  static const std::tuple<decltype(&ToJson<T>)..., decltype(&FromJson<T>)...> operations;
};
template <class... T>
const std::tuple<decltype(&ToJson<T>)..., decltype(&FromJson<T>)...>
    Formatters<Records<T...>>::operations{&ToJson<T>..., &FromJson<T>...};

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
