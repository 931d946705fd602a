/*
 * Checks services that live on the frame loop: work handed to the main thread, the frame rate,
 * sound effects and tabs that follow an event. Each test builds its own harness and moves time on
 * with Run, which is what lets queued work, timers and repeated sounds proceed. The fake phone
 * records which sounds were started and which still play.
 */
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/fps_boost.h"
#include "foundation/main_thread_dispatcher.h"
#include "foundation/variation_set.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"

namespace game {
namespace {

TEST(MainThreadDispatcher, RunsWorkOfOtherThreadsInOrderInOneFrame) {
  tests::Harness game;
  auto* dispatcher = MainThreadDispatcher::Instance();
  std::vector<int> order;
  tests::FromAnotherThread([&] {
    dispatcher->Dispatch([&] { order.push_back(1); });
    dispatcher->Dispatch([&] {
      order.push_back(2);
      // Queued from inside running work, so it goes behind 3 but still belongs to the same frame.
      dispatcher->Dispatch([&] { order.push_back(4); });
      // A failure must cost neither the work queued behind it nor what it had queued itself; it
      // ends up as one error in the harness.
      throw std::runtime_error("failed work");
    });
    dispatcher->Dispatch([&] { order.push_back(3); });
  });
  EXPECT_TRUE(order.empty());
  game.Run();
  EXPECT_EQ(order, (std::vector{1, 2, 3, 4}));
  EXPECT_EQ(game.TakeErrors().size(), 1u);
}

TEST(MainThreadDispatcher, RunsNowOrLater) {
  tests::Harness game;
  auto* dispatcher = MainThreadDispatcher::Instance();
  std::vector<int> order;
  // Asked for first but due at 0.5 s, so it comes third. Enqueue, called here on the main thread,
  // runs its work before it returns.
  dispatcher->RunAfterTime(0.5f, [&] { order.push_back(3); });
  dispatcher->Enqueue([&] { order.push_back(1); });
  // The routine runs up to its first wait at once, which gives the 2, and resumes a second later.
  // The list is a parameter and not a capture because the lambda object is gone after this
  // statement, while the waiting routine still needs the reference.
  dispatcher->Enqueue([](std::vector<int>& list) -> Routine {
    list.push_back(2);
    co_await Seconds(1);
    list.push_back(4);
  }(order));
  EXPECT_EQ(order, (std::vector{1, 2}));
  game.Run(0.4f);
  EXPECT_EQ(order.size(), 2u);
  game.Run(0.2f);
  EXPECT_EQ(order.size(), 3u);
  game.Run(0.5f);
  EXPECT_EQ(order, (std::vector{1, 2, 3, 4}));
}

TEST(FPSBoost, RaisesTheFrameRateWhileVisible) {
  tests::Harness game;
  Object& object = game.world.AddRoot("boost");
  object.Add<FPSBoost>();
  EXPECT_EQ(game.world.TargetFps(), 60);
  // Lowers the rate behind the component's back: a frame must raise it again, not just the moment
  // of being enabled.
  game.world.SetTargetFps(30);
  game.Run();
  EXPECT_EQ(game.world.TargetFps(), 60);
  object.SetActive(false);
  EXPECT_EQ(game.world.TargetFps(), 30);
}

TEST(AudioManager, PlaysEffectsOverEachOther) {
  tests::Harness game;
  tests::FakePhone phone(game.world);
  auto* audio = AudioManager::Instance();
  audio->PlayEffect("click", 1);
  audio->PlayEffect("no_such_sound", 1);
  audio->PlayEffect("dice_roll", 0.5f);
  EXPECT_EQ(phone.audio.played, (std::vector<std::string>{"click", "dice_roll"}));
  ASSERT_EQ(phone.audio.playing.size(), 2u);
  // The second effect's volume also applies to the first, which was started at 1 and is still
  // playing. The unknown sound starts nothing and leaves no voice.
  for (const auto& [voice, volume] : phone.audio.playing) EXPECT_EQ(volume, 0.5f);
  audio->StopEffect();
  EXPECT_TRUE(phone.audio.playing.empty());
}

TEST(AudioManager, StartsTheSameSoundOnceAtATime) {
  tests::Harness game;
  tests::FakePhone phone(game.world);
  // Four calls without a frame between them start one voice. After 0.1 s the sound may start
  // again.
  for (int coin = 0; coin < 4; ++coin) AudioManager::Instance()->PlayEffect("coin_added");
  EXPECT_EQ(phone.audio.played.size(), 1u);
  game.Run(0.1f);
  AudioManager::Instance()->PlayEffect("coin_added");
  EXPECT_EQ(phone.audio.played.size(), 2u);
}

// Stands in for a screen that reacts to the tabs. It listens from the moment it is enabled and
// takes the number out of the event, whose data must be an EventDataInt for this name.
struct Chooser : Component {
  int chosen = 0;
  void OnEnabled() override { Listen("variation-selected", this, &Chooser::OnChoice); }
  void OnChoice(const EventData* data) { chosen = PayloadOf<EventDataInt>(data)->value; }
};

TEST(VariationSet, MarksTheChosenTab) {
  tests::Harness game;
  // The delimiter "xml" is needed because the tap attributes contain a bracket followed by a
  // quote, which would end a plain raw string.
  Object& set = game.OpenXml(R"xml(
      <VariationSet size="600 200">
        <Row id="tabs">
          <Button name="tab1" size="100 80" tap="OnVariationSelected(1)">
            <Box name="selected"/>
          </Button>
          <Button name="tab2" size="100 80" tap="OnVariationSelected(2)">
            <Box name="selected" active="false"/>
          </Button>
        </Row>
      </VariationSet>)xml");
  auto& chooser = game.world.AddRoot("chooser").Add<Chooser>();
  game.Tap("tab2");
  EXPECT_EQ(chooser.chosen, 2);
  // A tap just sends the choice round. The mark stays on the first tab until SetVariationSelected
  // moves it, so the listener decides whether the choice holds.
  EXPECT_TRUE(game.IsShown("tab1/selected"));
  set.Get<VariationSet>()->SetVariationSelected(2);
  EXPECT_FALSE(game.IsShown("tab1/selected"));
  EXPECT_TRUE(game.IsShown("tab2/selected"));
}

}  // namespace
}  // namespace game
