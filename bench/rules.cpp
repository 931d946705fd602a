#include <benchmark/benchmark.h>

#include "rules/ludo_ai.h"
#include "rules/ludo_engine.h"
#include "rules/vesko/vesko_ai.h"
#include "rules/vesko/vesko_engine.h"
#include "tests/rules/test_table.h"

namespace rules {
namespace {

template <class Engine, class AI>
void Games(benchmark::State& state, GameType type, RoomType room, int players) {
  uint32_t seed = 0;
  int64_t steps = 0;
  for (auto _ : state) {
    GameConfiguration game;
    game.gameMode = players == 2 ? GameMode::OneVsOne : GameMode::FourPlayer;
    game.gameType = type;
    game.roomType = room;
    game.playerCount = players;
    TestTable table(game, seed++);
    table.Create<Engine, AI>();
    table.StartLocalGame(PlayerType::Bot);
    while (!table.result && table.Step()) ++steps;
    if (!table.result) state.SkipWithError("a game did not end");
  }
  state.counters["games/s"] =
      benchmark::Counter(double(state.iterations()), benchmark::Counter::kIsRate);
  state.counters["steps"] = double(steps) / double(state.iterations());
}

void LudoGames(benchmark::State& state, RoomType room, int players) {
  Games<LudoEngine, LudoAI>(state, GameType::Ludo, room, players);
}
void VeskoGames(benchmark::State& state, RoomType room, int players) {
  Games<VeskoEngine, VeskoAI>(state, GameType::Vesko, room, players);
}

BENCHMARK_CAPTURE(LudoGames, classic_4, RoomType::Classic, 4);
BENCHMARK_CAPTURE(LudoGames, classic_2, RoomType::Classic, 2);
BENCHMARK_CAPTURE(LudoGames, quick_4, RoomType::Quick, 4);
BENCHMARK_CAPTURE(LudoGames, master_4, RoomType::Master, 4);
BENCHMARK_CAPTURE(LudoGames, arrow_4, RoomType::Arrow, 4);
BENCHMARK_CAPTURE(LudoGames, quick_arrow_4, RoomType::QuickArrow, 4);
BENCHMARK_CAPTURE(LudoGames, quick_classic_4, RoomType::QuickClassic, 4);
BENCHMARK_CAPTURE(VeskoGames, classic_4, RoomType::Classic, 4);
BENCHMARK_CAPTURE(VeskoGames, quick_4, RoomType::Quick, 4);
BENCHMARK_CAPTURE(VeskoGames, long_4, RoomType::VeskoLong, 4);

}  // namespace
}  // namespace rules

BENCHMARK_MAIN();
