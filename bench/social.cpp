// Two thousand friends, and a hundred chats with a hundred lines each, while more lines come.

#include <benchmark/benchmark.h>
#include <stdlib.h>
#include <time.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <string>
#include <vector>

#include "account/user_manager.h"
#include "engine/renderer.h"
#include "engine/world.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/yr_time.h"
#include "social/chat/open_chat.h"
#include "social/friend_list_type.h"
#include "social/friends_manager.h"
#include "social/lobby_chat_store.h"
#include "social/modals.h"
#include "tests/support/temporary_data.h"

namespace {

using namespace game;

constexpr engine::Vec2 kPhone{1080, 2400};
constexpr float kFrame = 1.0f / 60;
constexpr int kFriends = 2'000, kChats = 100, kLines = 100;
// A quick flick, in units a frame.
constexpr float kSpeed = 60;

// Fills the friends and their chats on a phone-sized stage, then records two times for each frame.
// A benchmark opens its window after this, so that the window is built from the full lists.
struct ManyFriends {
  engine::World world{{.screen = kPhone}};
  engine::Renderer renderer;
  std::vector<double> frames;
  // The same without the time that other programs took.
  std::vector<double> busy;

  ManyFriends() {
    examples::SetStage(world);
    auto& friends = The<FriendsManager>();
    friends.friendsLoaded = true;
    for (int i = 0; i < kFriends; ++i) {
      std::string id = "f" + std::to_string(i);
      // 7919 and 2,000 have no common factor, so each friend gets a number of its own, but out of
      // the order of the ids: f1 is Friend 1919 and f2 is Friend 1838.
      friends.fbFriends[id] = {.name = "Friend " + std::to_string(i * 7919 % kFriends),
                               .avatarId = "avatar_" + std::to_string(1 + i % 24),
                               .fbid = id,
                               .online = i % 9 == 0,
                               .level = 1 + i % 50,
                               .clubName = i % 3 ? "River Kings" : "",
                               .clubBadgeId = i % 20};
    }
    wire::List<wire::LobbyChatMessage> lines;
    for (int i = 0; i < kChats * kLines; ++i) lines.push_back(Line(i % kChats, i));
    // Emptied first, so that only the lines made here are in the store.
    FriendChats().lobbyChats = wire::List<wire::LobbyChatMessage>::Empty();
    FriendChats().AddStoredChats(lines);
  }
  // A higher number makes an older line, by 10,000,000 ticks each. The number is also part of
  // RecipientFbid, so callers pass a different one for each line.
  static wire::LobbyChatMessage Line(int who, int number) {
    return {.name = "Friend",
            .fbID = "f" + std::to_string(who),
            .message = "What a game that was, number " + std::to_string(number),
            .timeDifference = YRTime::LocalTicks() - int64_t{number} * 10'000'000,
            .RecipientFbid = "1:" + std::to_string(number)};
  }
  // One frame, with whatever happens in it.
  template <class Step>
  void Frame(Step step) {
    auto start = std::chrono::steady_clock::now();
    double busyStart = BusyTime();
    // The step is inside both measurements, so the cost of a new line counts towards its frame.
    step();
    world.Frame(kFrame);
    renderer.Draw(world);
    std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
    frames.push_back(took.count());
    busy.push_back(BusyTime() - busyStart);
  }
  static double BusyTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
  }
  void Scroll(engine::Object& content, int frame) {
    // At least 1, because fmod by zero gives no number when the content is shorter than 2,000
    // units.
    float way = std::max(content.Size().y - 2'000, 1.0f);
    // Runs to the end and back without a jump. For a height of 8,000 the way is 6,000: frame 50 is
    // at 3,000, and frame 150, at 9,000 of 12,000, is at 3,000 again on its way back.
    float place = std::fmod(float(frame) * kSpeed, 2 * way);
    content.SetLocalPosition({0, place < way ? place : 2 * way - place});
  }
  // Sorts the times in place, which loses the order of the frames, so it comes last. There must be
  // at least one frame.
  void Report(benchmark::State& state) {
    std::ranges::sort(frames);
    std::ranges::sort(busy);
    // With 1,500 frames this is index 1,485.
    state.counters["busiest of 100"] = busy[busy.size() * 99 / 100];
    state.counters["busiest"] = busy.back();
    state.counters["worst of 100"] = frames[frames.size() * 99 / 100];
    state.counters["worst"] = frames.back();
  }
};

void Prepare() {
  // Static, so that one folder is made on the first call and stays for both benchmarks until the
  // process ends.
  static tests::TemporaryData data;
  setenv("SDL_AUDIODRIVER", "dummy", 1);
}

// Scrolls, and every tenth frame somebody writes.
void Run(benchmark::State& state, ManyFriends& screen) {
  // A second of frames for the window to open. Their times are thrown away, so that only scrolling
  // is reported.
  for (int i = 0; i < 60; ++i) screen.Frame([] {});
  screen.frames.clear();
  screen.busy.clear();
  // The window must be open before Run is called, as the result is used without a check.
  engine::Object& content = *screen.world.FindByName("scrollContent");
  int frame = 0;
  for (auto _ : state) {
    ++frame;
    screen.Frame([&] {
      screen.Scroll(content, frame);
      if (frame % 10) return;
      // Only multiples of ten get here, so the lines go to f0, f10 and so on up to f90. Numbers
      // above a million can't meet those of the stored lines, which end at 9,999.
      wire::LobbyChatMessage line = ManyFriends::Line(frame % kChats, 1'000'000 + frame);
      line.timeDifference = 0;
      FriendChats().AddLobbychat(line);
      The<FriendsManager>().WriteLobbyChats();
      // Raised last, so that whoever listens finds the line already in the store.
      Raise("lobby-chat-add-chat-message", std::string(line.fbID));
    });
  }
  screen.Report(state);
}

void ScrollingFriends(benchmark::State& state) {
  Prepare();
  ManyFriends screen;
  game::modals::OpenSimpleFriendList(FriendListType::Challenge, "INVITE");
  Run(state, screen);
}
BENCHMARK(ScrollingFriends)->Unit(benchmark::kMillisecond)->Iterations(1'500);

void ScrollingAChat(benchmark::State& state) {
  Prepare();
  ManyFriends screen;
  OpenChatWith("f1");
  Run(state, screen);
}
BENCHMARK(ScrollingAChat)->Unit(benchmark::kMillisecond)->Iterations(1'500);

}  // namespace

BENCHMARK_MAIN();
