// Reads messages into records and writes them back.

#include <benchmark/benchmark.h>

#include "tests/wire/fill.h"
#include "wire/account/user_payload.h"
#include "wire/json.h"
#include "wire/table/records.h"

namespace {

// A login answer.
const std::string& UserPayloadText() {
  // Built on the first call and kept, so later calls cost only a reference.
  static const std::string text = wire::ToJson(wire::Filled<wire::UserPayloadMessage>());
  return text;
}

// The messages of a game's turns.
template <class T>
T TableMessage(const char* code, uint32_t sequence) {
  // Filled sets every run up alike from the sequence; the routing fields are then overwritten, and
  // both encrypted fields are made null.
  auto message = wire::Filled<T>(sequence);
  message.RouterHeader = "ga";
  message.PayloadURI = code;
  message.Sequence = int32_t(sequence);
  message.EncryptedPayload.SetNull();
  message.EncryptedSessionKey.SetNull();
  return message;
}
// Members are initialised in the order they stand: messages, then their texts, then the sum of the
// sizes. Moving one up would read a member that is not there yet.
struct Turn {
  wire::TurnSwitchMessage turn = TableMessage<wire::TurnSwitchMessage>("TS", 101);
  wire::DiceRollMessage roll = TableMessage<wire::DiceRollMessage>("DR", 102);
  wire::TokenMoveMessage move = TableMessage<wire::TokenMoveMessage>("TM", 103);
  std::string turnText = wire::ToJson(turn);
  std::string rollText = wire::ToJson(roll);
  std::string moveText = wire::ToJson(move);
  size_t size = turnText.size() + rollText.size() + moveText.size();
};

// Takes the bytes of one iteration, and is called after the loop, when the count of iterations is
// final.
void CountBytes(benchmark::State& state, size_t size) {
  state.SetBytesProcessed(int64_t(state.iterations() * size));
}

void ReadUserPayload(benchmark::State& state) {
  for (auto _ : state) {
    // A new message each time, so nothing from the last read is left in it.
    wire::UserPayloadMessage message;
    if (!wire::FromJson(UserPayloadText(), message)) state.SkipWithError("not read");
    benchmark::DoNotOptimize(message);
  }
  CountBytes(state, UserPayloadText().size());
}

void WriteUserPayload(benchmark::State& state) {
  // Filled once outside the loop, so only the writing is timed.
  auto message = wire::Filled<wire::UserPayloadMessage>();
  for (auto _ : state) benchmark::DoNotOptimize(wire::ToJson(message));
  CountBytes(state, UserPayloadText().size());
}

void ReadTurn(benchmark::State& state) {
  Turn turn;
  for (auto _ : state) {
    wire::TurnSwitchMessage start;
    wire::DiceRollMessage roll;
    wire::TokenMoveMessage move;
    // One iteration is a whole turn of three messages, which is why Turn::size adds up all three.
    // The first failure stops the rest.
    bool read = wire::FromJson(turn.turnText, start) && wire::FromJson(turn.rollText, roll) &&
                wire::FromJson(turn.moveText, move);
    if (!read) state.SkipWithError("not read");
    benchmark::DoNotOptimize(move);
  }
  CountBytes(state, turn.size);
}

void WriteTurn(benchmark::State& state) {
  // The texts made here are used only for their size; the loop writes the messages anew.
  Turn turn;
  for (auto _ : state) {
    benchmark::DoNotOptimize(wire::ToJson(turn.turn));
    benchmark::DoNotOptimize(wire::ToJson(turn.roll));
    benchmark::DoNotOptimize(wire::ToJson(turn.move));
  }
  CountBytes(state, turn.size);
}

BENCHMARK(ReadUserPayload);
BENCHMARK(WriteUserPayload);
BENCHMARK(ReadTurn);
BENCHMARK(WriteTurn);

}  // namespace

BENCHMARK_MAIN();
