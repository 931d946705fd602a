// What a player waits for on a phone: the first frame of every screen with an example, the way into
// the lobby, an opened chest, and a lobby that nobody touches. Each is measured in a process of its
// own, as after a start of the game. `--benchmark_filter=First/Ludo` measures the screens whose
// names begin so.

#include <benchmark/benchmark.h>
#include <stdlib.h>
#include <sys/wait.h>
#include <time.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <functional>
#include <string>
#include <thread>
#include <vector>

#include "engine/input.h"
#include "engine/kept_drawings.h"
#include "engine/renderer.h"
#include "engine/resources.h"
#include "engine/world.h"
#include "examples/example.h"
#include "start/start_game.h"
#include "tests/support/game_server.h"

namespace {

namespace fs = std::filesystem;

constexpr engine::Vec2 kPhone{1080, 2400};
constexpr float kFrame = 1.0f / 60;

// In milliseconds. Other programs make the wall's clock run faster, but not the others.
struct Clocks {
  double wall = 0, mainThread = 0, allThreads = 0;

  static Clocks Now() {
    auto read = [](clockid_t clock) {
      timespec time{};
      clock_gettime(clock, &time);
      return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
    };
    // The second clock belongs to the thread that calls, so both ends of a measurement must be
    // taken on the main thread.
    return {read(CLOCK_MONOTONIC), read(CLOCK_THREAD_CPUTIME_ID), read(CLOCK_PROCESS_CPUTIME_ID)};
  }
  Clocks operator-(const Clocks& o) const {
    return {wall - o.wall, mainThread - o.mainThread, allThreads - o.allThreads};
  }
};

// A stage on a phone's screen, with one frame already drawn. The cost of setting up the stage and
// the renderer therefore stays out of what is measured afterwards.
struct Game {
  engine::World world{{.screen = kPhone}};
  engine::Renderer renderer;

  Game() {
    // A frame may then be shown before all of its pictures are ready. IsWaiting tells whether some
    // are still to come, and the loops below draw on until it is false.
    renderer.AllowLatePictures();
    examples::SetStage(world);
    Frame();
  }
  void Frame(float seconds = kFrame) {
    world.Frame(seconds);
    renderer.Draw(world);
  }
};

// The player's data folder.
class Folder {
 public:
  Folder() {
    // Replaces the six X in path_ with letters that make the name unique, so path_ has to be a
    // writable array.
    if (!mkdtemp(path_)) throw std::runtime_error("can't make a temporary folder");
    // Set before any fork, so that each measuring process inherits it.
    setenv("PAWNHALL_DATA", path_, 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
  }
  ~Folder() {
    std::error_code error;
    // With an error code remove_all reports a failure there and does not throw, which a destructor
    // must not do.
    fs::remove_all(path_, error);
  }
  std::string Drawings() const { return std::string(path_) + "/drawings"; }
  double MebibytesOfDrawings() const {
    double bytes = 0;
    // Throws when the folder does not exist, so this is called only after a measurement has stored
    // drawings in it.
    for (const auto& file : fs::directory_iterator(Drawings())) bytes += double(file.file_size());
    return bytes / (1 << 20);
  }

 private:
  char path_[32] = "/tmp/pawnhall-bench-XXXXXX";
};

// One start of the game: what it measured.
template <class Result>
Result InAnotherProcess(const Folder& folder, const std::function<Result()>& measure) {
  // The child sends its result through this pipe as plain bytes. Result must therefore be a simple
  // struct of numbers: a pointer or a string would mean nothing in the parent.
  int ends[2];
  if (pipe(ends) != 0) throw std::runtime_error("no pipe");
  if (fork() == 0) {
    engine::kept_drawings::Open(folder.Drawings());
    Result result = measure();
    // _exit runs no destructors, so the drawings have to be finished by hand for the next start to
    // find them. It also keeps the child from deleting the folder, which still belongs to the
    // parent.
    engine::kept_drawings::Finish();
    _exit(write(ends[1], &result, sizeof result) == sizeof result ? 0 : 1);
  }
  // Were this end left open here, the read below would wait forever for a child that died without
  // writing.
  close(ends[1]);
  Result result{};
  // A child that ends early closes the pipe, and the read comes back with too few bytes.
  if (read(ends[0], &result, sizeof result) != sizeof result) throw std::runtime_error("crashed");
  close(ends[0]);
  // Collects the ended child, so that it does not stay behind as a zombie.
  wait(nullptr);
  return result;
}

// Until the first frame, and until the last of its pictures is there.
struct Appearance {
  // Both count from the same start, so whole includes first.
  Clocks first, whole;
};

void FirstFrame(benchmark::State& state, const examples::Example& example) {
  Folder folder;
  auto measure = [&] {
    return InAnotherProcess<Appearance>(folder, [&] {
      Game game;
      Clocks start = Clocks::Now();
      example.open();
      game.Frame();
      Clocks first = Clocks::Now() - start;
      while (game.renderer.IsWaiting()) game.Frame();
      return Appearance{first, Clocks::Now() - start};
    });
  };
  for (auto _ : state) {
    // Never drawn before, and with its drawings kept.
    Appearance fresh = measure(), kept = measure();
    // The time of the benchmark is that of the second start, which finds the drawings of the
    // first. The first start goes into the counters that begin with "new". Clocks are in
    // milliseconds, SetIterationTime takes seconds.
    state.SetIterationTime(kept.first.wall / 1e3);
    state.counters["main"] = kept.first.mainThread;
    state.counters["all"] = kept.first.allThreads;
    state.counters["new"] = fresh.first.wall;
    state.counters["new main"] = fresh.first.mainThread;
    state.counters["new all"] = fresh.first.allThreads;
    state.counters["new whole"] = fresh.whole.wall;
  }
  state.counters["MiB"] = folder.MebibytesOfDrawings();
}

// From the tap on "Play as guest" to the lobby, at a server on this machine. The first time,
// nothing of it has been drawn before.
void GuestToLobby(benchmark::State& state) {
  Folder folder;
  auto measure = [&] {
    return InAnotherProcess<Appearance>(folder, [] {
      tests::GameServer server;
      engine::World world({.screen = kPhone});
      engine::Renderer renderer;
      renderer.AllowLatePictures();
      // Unlike the other benchmarks this one keeps to 60 frames a second, because the server
      // answers in real time and not in the time of the game.
      auto frame = [&] {
        auto next = std::chrono::steady_clock::now() + std::chrono::duration<double>(kFrame);
        world.Frame(kFrame);
        renderer.Draw(world);
        std::this_thread::sleep_until(next);
      };
      game::StartGame(world);
      engine::Object* guest = nullptr;
      // The button may be missing at first or be there but inactive, so it is looked up again
      // after each frame.
      while (!guest || !guest->IsActive()) {
        frame();
        guest = world.FindByName("guest");
      }
      // At least a second of frames, and longer while pictures are missing, so that drawing the
      // login screen is not counted as part of the way to the lobby.
      for (int i = 0; i < 60 || renderer.IsWaiting(); ++i) frame();
      // Input is given in pixels of the screen, so the button's centre goes from its own units to
      // the world's and then to pixels.
      engine::Vec2 place = world.WorldToPixels(guest->ToWorld() * guest->LocalRect().Centre());
      Clocks start = Clocks::Now();
      world.input->Finger(0, engine::Touch::kBegan, place);
      world.input->Finger(0, engine::Touch::kEnded, place);
      while (world.ActiveScene() != "HomeScene") frame();
      Clocks first = Clocks::Now() - start;
      while (renderer.IsWaiting()) frame();
      return Appearance{first, Clocks::Now() - start};
    });
  };
  for (auto _ : state) {
    Appearance fresh = measure(), kept = measure();
    // Here the first start gives the time of the benchmark, and the second, with its drawings
    // kept, goes into the "again" counters.
    state.SetIterationTime(fresh.first.wall / 1e3);
    state.counters["main"] = fresh.first.mainThread;
    state.counters["all"] = fresh.first.allThreads;
    state.counters["whole"] = fresh.whole.wall;
    state.counters["again"] = kept.first.wall;
    state.counters["again main"] = kept.first.mainThread;
  }
}
BENCHMARK(GuestToLobby)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);

// The frames of the two seconds after the tap.
struct Opening {
  int frames = 0;
  // The longest frame by the wall's clock, the longest by the main thread, which need not be the
  // same frame, and the summed work of all threads.
  double worst = 0, worstMain = 0, work = 0;
};

void OpenChest(benchmark::State& state) {
  Folder folder;
  auto measure = [&] {
    return InAnotherProcess<Opening>(folder, [&] {
      Game game;
      examples::Examples::Find("ChestBoxNew")->open();
      // A second and a half of game time passes before the tap.
      for (int i = 0; i < 90; ++i) game.Frame();
      Opening opening;
      game.world.input->Finger(0, engine::Touch::kBegan, kPhone / 2);
      game.world.input->Finger(0, engine::Touch::kEnded, kPhone / 2);
      // Each frame moves the game on by what the one before took, but by at least a sixtieth of a
      // second. A frame of 50 ms uses up 50 of the 2,000 ms, so slow frames make fewer of them;
      // without any there are about 120.
      for (double passed = 0, frame = kFrame * 1e3; passed < 2'000; passed += frame) {
        Clocks start = Clocks::Now();
        game.Frame(float(frame / 1e3));
        Clocks took = Clocks::Now() - start;
        frame = std::max(took.wall, kFrame * 1e3);
        ++opening.frames;
        opening.work += took.allThreads;
        opening.worst = std::max(opening.worst, took.wall);
        opening.worstMain = std::max(opening.worstMain, took.mainThread);
      }
      return opening;
    });
  };
  // Not measured: it leaves the drawings in the folder, so that the timed starts all find them.
  measure();
  for (auto _ : state) {
    Opening opening = measure();
    // The time shown is that of the worst frame, not of the whole opening.
    state.SetIterationTime(opening.worst / 1e3);
    state.counters["worst main"] = opening.worstMain;
    state.counters["frames"] = opening.frames;
    state.counters["all of a frame"] = opening.work / opening.frames;
  }
  state.counters["MiB"] = folder.MebibytesOfDrawings();
}
BENCHMARK(OpenChest)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(3);

// Ten seconds with a full chest that wobbles.
void UntouchedLobby(benchmark::State& state) {
  Folder folder;
  for (auto _ : state) {
    constexpr double kSeconds = 10;
    Clocks took = InAnotherProcess<Clocks>(folder, [&] {
      Game game;
      examples::Examples::Find("HomeScene")->open();
      for (int i = 0; i < 120 || game.renderer.IsWaiting(); ++i) game.Frame();
      Clocks start = Clocks::Now();
      // 600 frames are ten seconds of game time, but they run without a pause between them and
      // take less or more by the clock.
      for (int i = 0; i < kSeconds * 60; ++i) game.Frame();
      return Clocks::Now() - start;
    });
    state.SetIterationTime(took.wall / 1e3);
    // Work in milliseconds, divided by the seconds of game time and by 10, gives percent: 500 ms
    // in ten seconds are 5.
    state.counters["% of a core"] = took.allThreads / kSeconds / 10;
  }
}
BENCHMARK(UntouchedLobby)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);

std::vector<const examples::Example*> AllExamples() {
  std::vector<const examples::Example*> all;
  for (const auto& entry :
       fs::recursive_directory_iterator(engine::resources::Folder() + "screens")) {
    // A layout without an example of the same name is left out.
    if (auto* example = examples::Examples::Find(entry.path().stem().string())) {
      all.push_back(example);
    }
  }
  // The listing of a folder has no fixed order, so sorting keeps the order of the screens the same
  // from run to run.
  std::ranges::sort(all, {}, &examples::Example::name);
  return all;
}

// All screens one after the other, twice, for a second each.
void Memory(benchmark::State& state) {
  struct Used {
    double most = 0, end = 0;
  };
  auto read = [](const std::string& name) {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;) {
      // The number after the name is in KiB, so 204,800 gives 200 MiB. A name that is not found
      // gives 0.
      if (double kibibytes; word == name && status >> kibibytes) return kibibytes / 1024;
    }
    return 0.0;
  };
  Folder folder;
  for (auto _ : state) {
    Used used = InAnotherProcess<Used>(folder, [&] {
      for (int round = 0; round < 2; ++round) {
        for (const examples::Example* example : AllExamples()) {
          // A new game for each screen, gone before the next one opens. What is left at the end is
          // what the process itself holds on to.
          Game game;
          example->open();
          for (int i = 0; i < 60 || game.renderer.IsWaiting(); ++i) game.Frame();
        }
      }
      // The kernel's peak of resident memory, and its present size.
      return Used{read("VmHWM:"), read("VmRSS:")};
    });
    state.counters["MiB at most"] = used.most;
    state.counters["MiB at the end"] = used.end;
  }
  state.counters["MiB of drawings"] = folder.MebibytesOfDrawings();
}
BENCHMARK(Memory)->Unit(benchmark::kSecond)->Iterations(1);

void RegisterScreens() {
  for (const examples::Example* example : AllExamples()) {
    // The pointer is captured by value, because the function runs long after this loop has ended.
    benchmark::RegisterBenchmark(("First/" + std::string(example->name)).c_str(),
                                 [=](benchmark::State& state) { FirstFrame(state, *example); })
        ->Unit(benchmark::kMillisecond)
        ->UseManualTime()
        ->Iterations(1);
  }
}

}  // namespace

int main(int count, char** words) {
  // Takes the benchmark's own flags out of the words, so that the next line finds only unknown
  // ones. The screens are registered before the run, so the filter applies to them too.
  benchmark::Initialize(&count, words);
  if (benchmark::ReportUnrecognizedArguments(count, words)) return 1;
  RegisterScreens();
  benchmark::RunSpecifiedBenchmarks();
}
