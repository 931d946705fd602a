// Screens that move: what was redrawn in parts looks as if it was drawn at once.

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/renderer.h"
#include "examples/example.h"
#include "net/network.h"
#include "tests/support/harness.h"

namespace {

using engine::Vec2;

class Redrawing : public testing::TestWithParam<const char*> {
 protected:
  tests::Harness game{{.screen = engine::kDesignSize / 2}};
  engine::Renderer renderer;

  bool IsWhole() {
    // Until what grew is sharp.
    while (renderer.Draw(game.world)) {
    }
    engine::Renderer fresh;
    fresh.Draw(game.world);
    const engine::Bitmap &parts = renderer.Screen(), &whole = fresh.Screen();
    return std::equal(whole.Row(0), whole.Row(whole.Height()), parts.Row(0));
  }
  // With frames in between, as a player sees them.
  void Play(int frames) {
    for (int i = 0; i < frames; ++i) {
      game.Run();
      renderer.Draw(game.world);
    }
  }
};

TEST_P(Redrawing, ShowsNothingOld) {
  game::Network::standIn = [](std::string_view) {};
  examples::SetStage(game.world);
  examples::Examples::Find(GetParam())->open();
  for (int step = 0; step < 12; ++step) {
    Play(15);
    ASSERT_TRUE(IsWhole()) << "step " << step;
    // Some touch buttons, others scroll.
    Vec2 point{float(step % 4 - 2) * 150, float(step % 5 - 2) * 200};
    step % 3 == 0 ? game.Drag(point, point + Vec2{step % 2 ? 200.f : 0, 200}) : game.TapAt(point);
  }
}

INSTANTIATE_TEST_SUITE_P(Screens, Redrawing,
                         testing::Values("HomeScene", "ChestBoxNew", "LudoBoard", "StoreModalNew"),
                         [](const auto& screen) { return std::string(screen.param); });

}  // namespace
