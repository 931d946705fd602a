// A table on a phone where everything happens at once: bots play, and all players send emoji, talk
// and throw gifts.

#include <benchmark/benchmark.h>
#include <stdlib.h>

#include <algorithm>
#include <chrono>
#include <vector>

#include "engine/renderer.h"
#include "engine/world.h"
#include "examples/example.h"
#include "table/game_manager.h"
#include "tests/support/temporary_data.h"

namespace {

constexpr engine::Vec2 kPhone{1080, 2400};
constexpr float kFrame = 1.0f / 60;
constexpr int kSeats = 4;

// World comes before renderer, and both exist before the constructor body opens a board in that
// world.
struct BusyTable {
  engine::World world{{.screen = kPhone}};
  engine::Renderer renderer;
  game::GameManager& games = game::The<game::GameManager>();
  int frame = 0;

  // Runs frames until the game is Active, so the wait for the start stays out of the measured
  // frames.
  explicit BusyTable(const char* board) {
    examples::SetStage(world);
    examples::Examples::Find(board)->open();
    while (games.gameState != rules::GameState::Active) Frame();
  }
  // With frame at 100, seat 1 sends emoji 6 and a gift to seat 2, and seat 3 talks.
  void Talk() {
    int from = frame / 20 % kSeats;
    games.Board().NewEmoji(frame / 20 % 12 + 1, from);
    games.Board().NewMessage("That was close!", (from + 2) % kSeats);
    games.Board().NewGift("2", from, (from + 1) % kSeats);
  }
  // Returns the milliseconds spent on one update and one draw, by a clock that never runs
  // backwards.
  double Frame() {
    auto start = std::chrono::steady_clock::now();
    world.Frame(kFrame);
    renderer.Draw(world);
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start)
        .count();
  }
};

void Play(benchmark::State& state, const char* board) {
  tests::TemporaryData data;
  // Must precede the table, so that SDL finds the dummy driver and needs no sound device.
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  BusyTable table(board);
  std::vector<double> frames;
  for (auto _ : state) {
    if (++table.frame % 20 == 0) table.Talk();
    frames.push_back(table.Frame());
  }
  std::ranges::sort(frames);
  // Of 3,000 sorted frames this is index 2,970, so 29 others took as long or longer.
  state.counters["worst of 100"] = frames[frames.size() * 99 / 100];
  state.counters["worst"] = frames.back();
}
BENCHMARK_CAPTURE(Play, Ludo, "LudoBoard")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(3'000)
    ->MeasureProcessCPUTime();
BENCHMARK_CAPTURE(Play, Vesko, "VeskoBoard")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(3'000)
    ->MeasureProcessCPUTime();

}  // namespace

BENCHMARK_MAIN();
