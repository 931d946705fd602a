// Reads messages into records and writes them back, with the wire formatters and with nlohmann-json
// on the same bytes.

#include <benchmark/benchmark.h>

#include <nlohmann/json.hpp>

#include "tests/wire/fill.h"
#include "wire/account/user_payload.h"
#include "wire/json.h"
#include "wire/table/records.h"

namespace {

using nlohmann::json;
using nlohmann::ordered_json;

// Records from and to the trees of the other library, driven by the same member lists.
struct Tree {
  template <class T>
  requires std::is_arithmetic_v<T> || std::is_enum_v<T>
  static void Read(const json& tree, T& value) { value = tree.get<T>(); }
  static void Read(const json& tree, wire::DateTime& value) {
    value = *wire::DateTime::Parse(tree.get_ref<const std::string&>());
  }
  static void Read(const json& tree, wire::Text& value) {
    if (!tree.is_null()) value = tree.get_ref<const std::string&>();
  }
  template <class T>
  static void Read(const json& tree, wire::Box<T>& value) {
    if (!tree.is_null()) Read(tree, value.Make());
  }
  template <class T>
  static void Read(const json& tree, wire::List<T>& list) {
    if (tree.is_null()) return;
    list = wire::List<T>::Empty();
    for (const json& item : tree) Read(item, list.emplace_back());
  }
  template <class K, class V>
  static void Read(const json& tree, wire::OrderedMap<K, V>& map) {
    if (tree.is_null()) return;
    map = wire::OrderedMap<K, V>::Empty();
    for (const auto& [name, item] : tree.items()) {
      if constexpr (std::is_integral_v<K>) {
        Read(item, map[K(std::stoll(name))]);
      } else {
        Read(item, map[name]);
      }
    }
  }
  template <wire::Record T>
  static void Read(const json& tree, T& record) {
    ReadMembers(tree, record, T::template wire<T>);
  }
  template <class T, auto... Members>
  static void ReadMembers(const json& tree, T& record, const wire::FieldList<Members...>& fields) {
    const std::string_view* key = fields.keys.data();
    auto read = [&](auto& member) {
      auto found = tree.find(*key++);
      if (found != tree.end()) Read(*found, member);
    };
    (read(record.*Members), ...);
  }

  template <class T>
  requires std::is_arithmetic_v<T> || std::is_enum_v<T>
  static ordered_json Write(T value) { return value; }
  static ordered_json Write(const wire::DateTime& value) { return value.ToString(); }
  static ordered_json Write(const wire::Text& value) {
    return value.IsNull() ? ordered_json() : ordered_json(static_cast<const std::string&>(value));
  }
  template <class T>
  static ordered_json Write(const wire::Box<T>& value) {
    return value ? Write(*value) : ordered_json();
  }
  template <class T>
  static ordered_json Write(const wire::List<T>& list) {
    if (list.IsNull()) return {};
    ordered_json tree = ordered_json::array();
    for (const T& item : list) tree.push_back(Write(item));
    return tree;
  }
  template <class K, class V>
  static ordered_json Write(const wire::OrderedMap<K, V>& map) {
    if (map.IsNull()) return {};
    ordered_json tree = ordered_json::object();
    for (const auto& [key, value] : map) {
      if constexpr (std::is_integral_v<K>) {
        tree.push_back({std::to_string(key), Write(value)});
      } else {
        tree.push_back({key, Write(value)});
      }
    }
    return tree;
  }
  template <wire::Record T>
  static ordered_json Write(const T& record) {
    return WriteMembers(record, T::template wire<T>);
  }
  template <class T, auto... Members>
  static ordered_json WriteMembers(const T& record, const wire::FieldList<Members...>& fields) {
    ordered_json tree = ordered_json::object();
    const std::string_view* key = fields.keys.data();
    (tree.push_back({std::string(*key++), Write(record.*Members)}), ...);
    return tree;
  }
};

struct Wire {
  template <class T>
  static bool Read(const std::string& text, T& record) {
    return wire::FromJson(text, record);
  }
  template <class T>
  static std::string Write(const T& record) {
    return wire::ToJson(record);
  }
};

struct Nlohmann {
  template <class T>
  static bool Read(const std::string& text, T& record) {
    Tree::Read(json::parse(text), record);
    return true;
  }
  template <class T>
  static std::string Write(const T& record) {
    return Tree::Write(record).dump();
  }
};

// A login answer.
const std::string& UserPayloadText() {
  static const std::string text = wire::ToJson(wire::Filled<wire::UserPayloadMessage>());
  return text;
}

// The messages of a game's turns.
template <class T>
T TableMessage(const char* code, uint32_t sequence) {
  auto message = wire::Filled<T>(sequence);
  message.RouterHeader = "ga";
  message.PayloadURI = code;
  message.Sequence = int32_t(sequence);
  message.EncryptedPayload.SetNull();
  message.EncryptedSessionKey.SetNull();
  return message;
}
struct Turn {
  wire::TurnSwitchMessage turn = TableMessage<wire::TurnSwitchMessage>("TS", 101);
  wire::DiceRollMessage roll = TableMessage<wire::DiceRollMessage>("DR", 102);
  wire::TokenMoveMessage move = TableMessage<wire::TokenMoveMessage>("TM", 103);
  std::string turnText = wire::ToJson(turn);
  std::string rollText = wire::ToJson(roll);
  std::string moveText = wire::ToJson(move);
  size_t size = turnText.size() + rollText.size() + moveText.size();
};

void CountBytes(benchmark::State& state, size_t size) {
  state.SetBytesProcessed(int64_t(state.iterations() * size));
}

template <class Library>
void ReadUserPayload(benchmark::State& state) {
  for (auto _ : state) {
    wire::UserPayloadMessage message;
    if (!Library::Read(UserPayloadText(), message)) state.SkipWithError("not read");
    benchmark::DoNotOptimize(message);
  }
  CountBytes(state, UserPayloadText().size());
}

template <class Library>
void WriteUserPayload(benchmark::State& state) {
  auto message = wire::Filled<wire::UserPayloadMessage>();
  for (auto _ : state) benchmark::DoNotOptimize(Library::Write(message));
  CountBytes(state, UserPayloadText().size());
}

template <class Library>
void ReadTurn(benchmark::State& state) {
  Turn turn;
  for (auto _ : state) {
    wire::TurnSwitchMessage start;
    wire::DiceRollMessage roll;
    wire::TokenMoveMessage move;
    bool read = Library::Read(turn.turnText, start) && Library::Read(turn.rollText, roll) &&
                Library::Read(turn.moveText, move);
    if (!read) state.SkipWithError("not read");
    benchmark::DoNotOptimize(move);
  }
  CountBytes(state, turn.size);
}

template <class Library>
void WriteTurn(benchmark::State& state) {
  Turn turn;
  for (auto _ : state) {
    benchmark::DoNotOptimize(Library::Write(turn.turn));
    benchmark::DoNotOptimize(Library::Write(turn.roll));
    benchmark::DoNotOptimize(Library::Write(turn.move));
  }
  CountBytes(state, turn.size);
}

BENCHMARK(ReadUserPayload<Wire>);
BENCHMARK(ReadUserPayload<Nlohmann>);
BENCHMARK(WriteUserPayload<Wire>);
BENCHMARK(WriteUserPayload<Nlohmann>);
BENCHMARK(ReadTurn<Wire>);
BENCHMARK(ReadTurn<Nlohmann>);
BENCHMARK(WriteTurn<Wire>);
BENCHMARK(WriteTurn<Nlohmann>);

}  // namespace

BENCHMARK_MAIN();
