// Messages between the game and the local server, from record to record: written, sent, read and
// handled on both sides.

#include <benchmark/benchmark.h>

#include "net/network.h"
#include "tests/support/game_server.h"
#include "tests/support/harness.h"

namespace game {
namespace {

struct Client : engine::Target {
  Client() {
    game.frame = 1e-6f;
    Network::RouterJoinAckHandler.Add(this, &Client::OnAnswer);
    Network::Connect();
    WaitFor(1);
  }
  void OnAnswer() { ++answers; }
  // Every request to be let in is answered.
  void Ask(int times) {
    int before = answers;
    for (int i = 0; i < times; ++i) Network::JoinRouter();
    WaitFor(before + times);
  }
  void WaitFor(int count) {
    while (answers < count) game.Run();
  }

  tests::TemporaryData data;
  tests::GameServer server;
  tests::Harness game;
  int answers = 0;
};

void RoundTrip(benchmark::State& state) {
  Client client;
  for (auto _ : state) client.Ask(1);
  state.SetItemsProcessed(state.iterations());
}
BENCHMARK(RoundTrip)->UseRealTime()->Unit(benchmark::kMicrosecond);

// Requests and answers are counted.
void Burst(benchmark::State& state) {
  Client client;
  constexpr int kMany = 1000;
  for (auto _ : state) client.Ask(kMany);
  state.SetItemsProcessed(state.iterations() * kMany * 2);
}
BENCHMARK(Burst)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game

BENCHMARK_MAIN();
