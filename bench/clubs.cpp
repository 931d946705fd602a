// The feed of a club with a thousand lines of every kind, which scrolls while new ones come.

#include <benchmark/benchmark.h>
#include <stdlib.h>

#include <algorithm>
#include <chrono>
#include <vector>

#include "account/user_manager.h"
#include "clubs/feed/club_chat_scroll_data.h"
#include "clubs/feed/dynamic_chat_scroll_view.h"
#include "engine/renderer.h"
#include "engine/world.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "tests/support/temporary_data.h"

namespace {

constexpr engine::Vec2 kPhone{1080, 2400};
constexpr float kFrame = 1.0f / 60;
constexpr size_t kLines = 1'000;
// A quick flick, in units a frame.
constexpr float kSpeed = 60;

// Holds the club feed on a phone-sized stage. The constructor fills it and lets it settle, Copy
// makes further lines, and Frame times one update with its drawing in milliseconds.
struct LongFeed {
  engine::World world{{.screen = kPhone}};
  engine::Renderer renderer;
  game::DynamicChatScrollView* feed = nullptr;
  std::vector<game::ScrollEntry> kinds;
  bool isDrawn = false;

  LongFeed() {
    examples::SetStage(world);
    examples::Examples::Find("ClubActivitySubPage")->open();
    feed = world.FindByName("feed")->Get<game::DynamicChatScrollView>();
    // The kinds are taken before the feed is filled up, so Copy goes round the example's own
    // lines. There must be at least one, as Copy divides by their number.
    for (const auto& line : feed->GetScrollData()) kinds.push_back(line);
    game::ScrollEntries lines = feed->GetScrollData();
    while (lines.size() < kLines) lines.push_back(Copy(lines.size()));
    feed->SetData(lines);
    for (int i = 0; i < 60; ++i) Frame();
  }
  std::shared_ptr<game::ClubChatScrollData> Copy(size_t i) const {
    // The cast is unchecked: each entry of the example's feed has to be a ClubChatScrollData.
    const auto& line = static_cast<const game::ClubChatScrollData&>(*kinds[i % kinds.size()]);
    auto copy = std::make_shared<game::ClubChatScrollData>(line);
    // Requests and offers are one for each member.
    copy->gameCode = copy->gameCode + std::to_string(i);
    copy->Text = copy->message;
    return copy;
  }
  double Frame() {
    auto start = std::chrono::steady_clock::now();
    world.Frame(kFrame);
    isDrawn = renderer.Draw(world);
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start)
        .count();
  }
};

void ScrollingFeed(benchmark::State& state) {
  tests::TemporaryData data;
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  LongFeed screen;
  engine::Object& content = *screen.feed->Owner().Find("scrollContent");
  float speed = -kSpeed;
  std::vector<double> frames;
  size_t lines = 0;
  for (auto _ : state) {
    float y = content.LocalPosition().y;
    if (y > -kSpeed) speed = -kSpeed;
    // The height is read anew each frame because the feed grows. With a height of 100,000 the
    // content turns back once y is below -98,000, and at the other end once y is above -60.
    if (y < 2'000 - content.Size().y) speed = kSpeed;
    content.SetLocalPosition({0, y + speed});
    // Counts the measured frames, so a line comes at frames 0, 10, 20 and so on: 200 lines in
    // 2,000 frames.
    if (frames.size() % 10 == 0) screen.feed->AddElementInFront(screen.Copy(++lines));
    frames.push_back(screen.Frame());
    if (!screen.isDrawn) state.SkipWithError("nothing moved");
  }
  std::ranges::sort(frames);
  // With 2,000 sorted frames this is index 1,980.
  state.counters["worst of 100"] = frames[frames.size() * 99 / 100];
  state.counters["worst"] = frames.back();
}
BENCHMARK(ScrollingFeed)->Unit(benchmark::kMillisecond)->Iterations(2'000);

}  // namespace

BENCHMARK_MAIN();
