/*
 * Plays complete local games on the test table as fast as it can and reports how many end in a
 * second. Each entry at the bottom passes a game type, a room and a number of players to the same
 * function, which builds a new table for each pass and moves it on until it has a result. A game
 * that stops without one is an error, so a stuck game can't pass for a fast one.
 */
#include <benchmark/benchmark.h>

#include "tests/rules/test_table.h"

namespace rules {
namespace {

// Whole games on one core, from the first roll to the ranks.
void Games(benchmark::State& state, GameType type, RoomType room, int players) {
  // Each game gets the next seed. The count starts at 0 in every run, so a run meets the same
  // series of seeds again.
  uint32_t seed = 0;
  for (auto _ : state) {
    GameConfiguration game;
    game.gameMode = players == 2 ? GameMode::OneVsOne : GameMode::FourPlayer;
    game.gameType = type;
    game.roomType = room;
    game.playerCount = players;
    TestTable table(game, seed++);
    table.Create();
    table.StartLocalGame(table.gameAI ? PlayerType::Bot : PlayerType::Self);
    // ServeTurn is asked only when Step has nothing to do. The loop ends with a result, or when
    // neither of them can go on.
    while (!table.result && (table.Step() || table.ServeTurn())) {
    }
    if (!table.result) state.SkipWithError("a game did not end");
  }
  state.counters["games/s"] =
      benchmark::Counter(double(state.iterations()), benchmark::Counter::kIsRate);
}

BENCHMARK_CAPTURE(Games, Ludo_classic_4, GameType::Ludo, RoomType::Classic, 4);
BENCHMARK_CAPTURE(Games, Ludo_classic_2, GameType::Ludo, RoomType::Classic, 2);
BENCHMARK_CAPTURE(Games, Ludo_quick_4, GameType::Ludo, RoomType::Quick, 4);
BENCHMARK_CAPTURE(Games, Ludo_master_4, GameType::Ludo, RoomType::Master, 4);
BENCHMARK_CAPTURE(Games, Ludo_arrow_4, GameType::Ludo, RoomType::Arrow, 4);
BENCHMARK_CAPTURE(Games, Ludo_quick_arrow_4, GameType::Ludo, RoomType::QuickArrow, 4);
BENCHMARK_CAPTURE(Games, Ludo_quick_classic_4, GameType::Ludo, RoomType::QuickClassic, 4);
BENCHMARK_CAPTURE(Games, Vesko_classic_4, GameType::Vesko, RoomType::Classic, 4);
BENCHMARK_CAPTURE(Games, Vesko_quick_4, GameType::Vesko, RoomType::Quick, 4);
BENCHMARK_CAPTURE(Games, Vesko_long_4, GameType::Vesko, RoomType::VeskoLong, 4);
BENCHMARK_CAPTURE(Games, Snakes_2, GameType::SnakeAndLadder, RoomType::Classic, 2);

}  // namespace
}  // namespace rules

BENCHMARK_MAIN();
