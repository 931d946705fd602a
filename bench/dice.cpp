// The collection of some hundred dice, opened from the lobby for the first time ever: no picture of
// it was drawn before.

#include <benchmark/benchmark.h>
#include <stdlib.h>
#include <time.h>

#include <algorithm>
#include <chrono>
#include <string>
#include <vector>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/renderer.h"
#include "engine/world.h"
#include "examples/example.h"
#include "lobby/table_manager.h"
#include "tests/support/temporary_data.h"
#include "wire/economy/dice_cards.h"

namespace {

using namespace game;

constexpr engine::Vec2 kPhone{1080, 2400};
constexpr float kFrame = 1.0f / 60;

// In milliseconds, without the time that other programs took.
double BusyTime(clockid_t whose) {
  timespec time{};
  clock_gettime(whose, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

struct FrameTime {
  double busy = 0;   // of the main thread
  double all = 0;    // of all threads, also those that the frame does not wait for
  double whole = 0;  // until the frame was there
};

FrameTime DrawFrame(engine::World& world, engine::Renderer& renderer) {
  auto start = std::chrono::steady_clock::now();
  double busyStart = BusyTime(CLOCK_THREAD_CPUTIME_ID);
  double allStart = BusyTime(CLOCK_PROCESS_CPUTIME_ID);
  world.Frame(kFrame);
  renderer.Draw(world);
  std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
  return {BusyTime(CLOCK_THREAD_CPUTIME_ID) - busyStart,
          BusyTime(CLOCK_PROCESS_CPUTIME_ID) - allStart, took.count()};
}

// What everybody has who has played for long.
void GiveAllDice() {
  UserData& player = CurrentUser();
  const auto& config = The<ConfigManager>().GetDiceCollectionConfig();
  for (const auto& [id, dice] : config.basicDices) player.AddNewDice(id, 1, 1);
  for (const auto& [id, dice] : config.craftDices) player.craftDices.push_back(id);
  for (const auto& [id, dice] : config.specialDices) player.specialDices.push_back(id);
}

void OpeningTheCollection(benchmark::State& state) {
  tests::TemporaryData data;
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  engine::World world{{.screen = kPhone}};
  engine::Renderer renderer;
  renderer.AllowLatePictures();
  examples::SetStage(world);
  examples::Examples::Find("HomeScene")->open();
  GiveAllDice();
  for (int i = 0; i < 180; ++i) DrawFrame(world, renderer);
  std::vector<FrameTime> frames;
  for (auto _ : state) {
    TableManager::InScene()->OpenDiceCollection();
    for (int i = 0; i < 120; ++i) frames.push_back(DrawFrame(world, renderer));
  }
  auto count = [&](double FrameTime::*time) {
    return double(std::ranges::count_if(frames, [&](auto& each) { return each.*time > 1e3 / 60; }));
  };
  state.counters["dropped"] = count(&FrameTime::busy);
  state.counters["dropped, whole"] = count(&FrameTime::whole);
  state.counters["busiest"] = std::ranges::max(frames, {}, &FrameTime::busy).busy;
  state.counters["worst"] = std::ranges::max(frames, {}, &FrameTime::whole).whole;
  if (getenv("SHOW_FRAMES")) {
    for (size_t i = 0; i < frames.size(); ++i) {
      if (frames[i].whole > 8)
        std::printf("%zu: %.1f %.1f %.1f\n", i, frames[i].busy, frames[i].all, frames[i].whole);
    }
  }
}
BENCHMARK(OpeningTheCollection)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace

BENCHMARK_MAIN();
