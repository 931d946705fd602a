// Frames of a full screen: 2,000 pictures, 300 texts and 100 running animations.

#include <benchmark/benchmark.h>
#include <malloc.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/files.h"
#include "engine/image.h"
#include "engine/kept_drawings.h"
#include "engine/label.h"
#include "engine/layout.h"
#include "engine/layout_groups.h"
#include "engine/picture.h"
#include "engine/renderer.h"
#include "engine/resources.h"
#include "engine/template.h"
#include "engine/theme.h"
#include "engine/tween.h"
#include "engine/world.h"

namespace {

using engine::Object;
using engine::Vec2;

constexpr int kPictures = 2000;
constexpr int kTexts = 300;
constexpr int kTweens = 100;
constexpr float kFrame = 1.0f / 30;

// The pictures lie all over the screen, the texts in columns of a group.
struct FullScreen {
  engine::World world;
  engine::Renderer renderer;
  std::vector<Object*> pictures;
  Object* list = nullptr;

  // With moving set, a hundred of the pictures get endless animations. Without it nothing is
  // animated, which StillFrame relies on.
  explicit FullScreen(bool moving) {
    const char* sprites[] = {"Sprites/ui/star", "Sprites/ui/trophy", "Sprites/currency/coin",
                             "Sprites/currency/gem", "Sprites/table/pawn_red_happy"};
    for (int i = 0; i < kPictures; ++i) {
      Object& picture = world.AddRoot("picture");
      picture.SetSize({64, 64});
      picture.SetPosition(Place());
      picture.Add<engine::Image>().SetSprite(sprites[i % 5]);
      pictures.push_back(&picture);
    }
    list = &world.AddRoot("list");
    list->SetSize({800, 1280});
    list->Add<engine::Grid>().cell = {110, 20};
    for (int i = 0; i < kTexts; ++i) {
      Object& text = list->AddChild("text");
      text.Add<engine::Label>().SetText("Player " + std::to_string(i));
    }
    for (int i = 0; i < kTweens && moving; ++i) {
      // Takes every twentieth picture, from 0 to 1,980, so the moving ones are spread over the
      // whole list and all five sprites do not matter to the choice.
      Object& picture = *pictures[static_cast<size_t>(i) * kPictures / kTweens];
      engine::MoveTo(picture, Place(), 1).SetLoops(-1, engine::Loop::kYoyo);
    }
    // The first layout and drawing happen here, outside the timed loops, so that these measure a
    // screen that is already up.
    for (int i = 0; i < 3; ++i) {
      world.Frame(kFrame);
      renderer.Draw(world);
    }
  }

  // Draws from the world's own random numbers, so the order of the calls decides which picture
  // lies where.
  Vec2 Place() { return {world.random.Float(-318, 318), world.random.Float(-608, 608)}; }
};

void MovingFrame(benchmark::State& state) {
  FullScreen screen(true);
  for (auto _ : state) {
    screen.world.Frame(kFrame);
    // Keeps the compiler from dropping the result of Draw as unused.
    benchmark::DoNotOptimize(screen.renderer.Draw(screen.world));
  }
}
BENCHMARK(MovingFrame)->Unit(benchmark::kMillisecond);

// The update alone. MovingFrameDraw times the other half of the same frame, and MovingFrame both
// together.
void MovingFrameUpdate(benchmark::State& state) {
  FullScreen screen(true);
  for (auto _ : state) screen.world.Frame(kFrame);
}
BENCHMARK(MovingFrameUpdate)->Unit(benchmark::kMillisecond);

// All texts are placed anew.
void Layout(benchmark::State& state) {
  FullScreen screen(false);
  for (auto _ : state) {
    // Asked for again in each pass, because the layout of the pass before has already placed the
    // texts.
    screen.list->RequestLayout();
    screen.world.Layout();
  }
}
BENCHMARK(Layout)->Unit(benchmark::kMillisecond);

void MovingFrameDraw(benchmark::State& state) {
  FullScreen screen(true);
  for (auto _ : state) {
    // The update has to run, or the animations would stand still and leave nothing new to draw,
    // but its time is left out.
    state.PauseTiming();
    screen.world.Frame(kFrame);
    state.ResumeTiming();
    screen.renderer.Draw(screen.world);
  }
}
BENCHMARK(MovingFrameDraw)->Unit(benchmark::kMillisecond);

// Everything moves, so that the whole screen is drawn anew.
void ScrollingFrame(benchmark::State& state) {
  FullScreen screen(false);
  float shift = 0;
  for (auto _ : state) {
    // The shift alternates between 4 and 0, so the pictures go 2 up and then 2 back. They move in
    // every frame without ever drifting off the screen.
    shift = 4 - shift;
    for (Object* picture : screen.pictures) {
      picture->SetAnchoredPosition(picture->AnchoredPosition() + Vec2{0, shift - 2});
    }
    screen.world.Frame(kFrame);
    screen.renderer.Draw(screen.world);
  }
}
BENCHMARK(ScrollingFrame)->Unit(benchmark::kMillisecond);

void StillFrame(benchmark::State& state) {
  FullScreen screen(false);
  for (auto _ : state) {
    screen.world.Frame(kFrame);
    // Draw returns whether it drew. If it did, the time would be that of a drawn frame and not of
    // a still one, so the run is given up with an error.
    if (screen.renderer.Draw(screen.world)) state.SkipWithError("a still frame was drawn");
  }
}
BENCHMARK(StillFrame)->Unit(benchmark::kMicrosecond);

// A phone's screen as full as the lobby: a hall, 70 different drawings and 50 texts.
constexpr Vec2 kPhone{1080, 2400};

std::vector<std::string> Drawings() {
  std::vector<std::string> drawings;
  for (const char* folder : {"ui", "chests", "currency", "avatars"}) {
    for (const auto& entry :
         std::filesystem::directory_iterator(engine::resources::Folder() + "sprites/" + folder)) {
      if (entry.path().extension() != ".svg") continue;
      drawings.push_back(engine::files::Read(entry.path()).value());
    }
  }
  // A directory is listed in no particular order. Sorting by content makes the same 70 drawings
  // come out on each run with the same files.
  std::ranges::sort(drawings);
  // The folders must hold at least 70 drawings, since resize would fill up a shorter list with
  // empty strings.
  drawings.resize(70);
  return drawings;
}

engine::Image& AddPicture(engine::World& world, Vec2 size, engine::Sprite sprite) {
  Object& object = world.AddRoot("picture");
  object.SetSize(size);
  auto& image = object.Add<engine::Image>();
  image.SetSprite(std::move(sprite));
  return image;
}

void FillPhone(engine::World& world, const std::vector<std::string>& drawings) {
  auto hall = engine::resources::Read("Sprites/brand/hall").value();
  AddPicture(world, world.ScreenUnits(), engine::DecodeSprite(hall)).SetCover(true);
  int index = 0;
  for (const std::string& drawing : drawings) {
    // Every tenth is one of the large tiles.
    Vec2 size = Vec2{1, 1} * (index % 10 == 0 ? 380.f : 90.f);
    auto& image = AddPicture(world, size, engine::DecodeSprite(drawing));
    // Seven columns from -330 to 330 and ten rows from -720 down the list to 720: index 69 is
    // column 6, row 9, at (330, 720).
    image.Owner().SetPosition({float(index % 7) * 110 - 330, float(index / 7) * 160 - 720});
    ++index;
  }
  for (int i = 0; i < 50; ++i) {
    Object& object = world.AddRoot("text");
    object.SetSize({150, 30});
    // Five columns from -300 to 300 and ten rows from -780 to 660, which lie 60 away from the rows
    // of the pictures.
    object.SetPosition({float(i % 5) * 150 - 300, float(i / 5) * 160 - 780});
    auto& label = object.Add<engine::Label>();
    label.SetStyle(engine::theme::Text("caption"));
    label.SetText("Player " + std::to_string(i));
  }
}

// The first frame of such a screen, with its drawings on disk as after the first start.
void FirstFrame(benchmark::State& state) {
  // The process number keeps two runs at the same time out of each other's folder.
  auto folder = std::filesystem::temp_directory_path() / ("drawings-" + std::to_string(getpid()));
  engine::kept_drawings::Open(folder);
  std::vector<std::string> drawings = Drawings();
  engine::Renderer renderer;
  // Each call fills a new world but shares the renderer. Only Draw is timed, not the decoding in
  // FillPhone, and the result is in seconds, as SetIterationTime wants it.
  auto draw = [&] {
    engine::World world({.screen = kPhone});
    FillPhone(world, drawings);
    auto start = std::chrono::steady_clock::now();
    renderer.Draw(world);
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  };
  // This untimed draw produces the drawings, and Finish comes before the loop so that the timed
  // draws find them kept.
  draw();
  engine::kept_drawings::Finish();
  for (auto _ : state) state.SetIterationTime(draw());
  // The other benchmarks run in the same process, so the kept drawings are turned away from this
  // folder before it is deleted.
  engine::kept_drawings::Open("");
  std::filesystem::remove_all(folder);
}
BENCHMARK(FirstFrame)->Unit(benchmark::kMillisecond)->UseManualTime();

// Four seats over it, each with a turning die, a shrinking ring and a pawn that hops.
void FourSeats(benchmark::State& state) {
  engine::World world({.screen = kPhone});
  engine::Renderer renderer;
  FillPhone(world, Drawings());
  for (Vec2 seat : {Vec2{-280, 500}, Vec2{280, 500}, Vec2{-280, -500}, Vec2{280, -500}}) {
    // Puts a picture in the middle of the current seat. The seat is captured by reference, so the
    // helper is made anew for each one.
    auto add = [&](const char* sprite, float size) -> engine::Image& {
      auto& image = AddPicture(world, {size, size}, engine::FindSprite(sprite));
      image.Owner().SetPosition(seat);
      return image;
    };
    auto& ring = add("Sprites/ui/star", 128);
    ring.SetFill(engine::Image::Fill::kRadial);
    engine::FillTo(ring, 0, 10).SetLoops(-1);
    auto& die = add("Sprites/ui/dice", 96);
    engine::RotateTo(die.Owner(), 360, 0.5f, true).SetLoops(-1);
    auto& pawn = add("Sprites/table/pawn_red_happy", 70);
    // The pawn goes to a point 120 and 40 units from its seat and back again, 0.3 seconds each
    // way.
    engine::MoveTo(pawn.Owner(), seat + Vec2{120, 40}, 0.3f).SetLoops(-1, engine::Loop::kYoyo);
  }
  // The first drawing of the whole screen is left out of the measurement.
  renderer.Draw(world);
  for (auto _ : state) {
    world.Frame(1.0f / 60);
    renderer.Draw(world);
  }
}
// Real time also counts waiting for other threads, which the processor time of the main thread
// would miss.
BENCHMARK(FourSeats)->Unit(benchmark::kMillisecond)->UseRealTime();

// 200 objects: 40 rows with a picture, two texts and a button.
engine::Template ListTemplate() {
  std::string rows;
  for (int i = 0; i < 40; ++i) {
    rows += R"(<Row height="76"><Image sprite="ui/star" size="60 60"/>)"
            R"(<Label style="strong" text="Ayesha"/><Label style="body" text="Level 12"/>)"
            R"(<Button sprite="ui/button_green" size="170 72"/></Row>)";
  }
  // The rows are put together as text and parsed as one layout. The benchmarks do this once before
  // their loops, so they time only the use of the template.
  return engine::layout::Parse("<Column>" + rows + "</Column>", "list");
}

void CreateAndDestroy(benchmark::State& state) {
  // Instantiate is not handed a world, so one has to exist before the first call.
  engine::World world;
  engine::Template list = ListTemplate();
  for (auto _ : state) {
    engine::Instantiate(list).Destroy();
    world.Frame(kFrame);
  }
}
BENCHMARK(CreateAndDestroy)->Unit(benchmark::kMillisecond);

// Opens, draws and closes a screen 1,000 times; grownKiB is what stayed of the last 900.
void ThousandOpenings(benchmark::State& state) {
  engine::World world;
  engine::Renderer renderer;
  engine::Template list = ListTemplate();
  // Returns the bytes that malloc has handed out and not got back at the end, not what the
  // openings took in between.
  auto open = [&](int times) {
    for (int i = 0; i < times; ++i) {
      Object& screen = engine::Instantiate(list);
      world.Frame(kFrame);
      renderer.Draw(world);
      screen.Destroy();
      // One more update and drawing without the screen, so that what these two let go of only then
      // is not counted as kept.
      world.Frame(kFrame);
      renderer.Draw(world);
    }
    return mallinfo2().uordblks;
  };
  for (auto _ : state) {
    // The first hundred openings fill whatever is kept for reuse, so that it does not count as
    // growth.
    auto before = open(100);
    auto after = open(900);
    // The byte counts are unsigned. As doubles they can give a negative result when memory has
    // shrunk; 102,400 bytes more give 100.
    state.counters["grownKiB"] = (double(after) - double(before)) / 1024;
  }
}
BENCHMARK(ThousandOpenings)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace

BENCHMARK_MAIN();
