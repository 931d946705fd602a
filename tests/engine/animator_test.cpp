/*
 * Runs the animator on one object with the machine Test/Lid and checks states, events, parameters
 * and error messages. Time passes through the harness, whose frame length can be set, and the
 * results are read from the state's name, the object's position and a counter on a second
 * component.
 */
#include "engine/animator.h"

#include <gtest/gtest.h>

#include "engine/animator_data.h"
#include "tests/support/harness.h"

namespace engine {
namespace {

// Counts the bangs that the machine triggers. OnBang is named in the scene description, which
// makes it known outside the class.
class Hinge : public Component {
 public:
  void OnBang() { ++bangs; }
  int bangs = 0;
  static constexpr auto scene = Scene(Tap<&Hinge::OnBang>);
};

// A lid that opens when asked, and bangs at the very end.
class AnimatorTest : public testing::Test {
 protected:
  Object& MakeChest() {
    auto object = game.world.Make("chest");
    object->Add<Animator>().machine = "Test/Lid";
    object->Add<Hinge>();
    // Starts away from zero, so a test can tell movement relative to the resting place from an
    // absolute position: 120 means 20 beyond 100.
    object->SetAnchoredPosition({100, 0});
    return game.world.Place(std::move(object));
  }
  tests::Harness game;
  // The order of these members matters: MakeChest needs the finished harness, and the two
  // references below need the finished chest.
  Object& chest = MakeChest();
  Animator& animator = *chest.Get<Animator>();
  Hinge& hinge = *chest.Get<Hinge>();
};

// The game waits for the events, so none may be lost, however the frames fall.
TEST_F(AnimatorTest, KeepsEventsAtTheEndOfAState) {
  // The frame rate and the pause before the trigger both shift where a frame falls at the end of
  // the state. Each combination must give exactly one bang, neither lost nor doubled, and bring
  // the lid back to 100.
  for (int rate : {7, 24, 30, 50, 60, 144}) {
    SCOPED_TRACE(rate);
    game.frame = 1.0f / static_cast<float>(rate);
    for (int i = 0; i < 5; ++i) {
      hinge.bangs = 0;
      game.Run(0.1f * i);
      animator.SetTrigger("open");
      game.Run();
      EXPECT_EQ(animator.StateName(), "Open");
      game.RunUntil([&] { return animator.StateName() == "Closed"; });
      EXPECT_EQ(hinge.bangs, 1);
      EXPECT_EQ(chest.AnchoredPosition().x, 100);
    }
  }
}

TEST_F(AnimatorTest, StatesBeginWhereAskedAndFollowANumber) {
  // The second argument is a share of the state's length: 0.5 begins 0.4 seconds into the 0.8. The
  // position is right at once, before a frame has run.
  animator.Play("Open", 0.5f);
  EXPECT_FLOAT_EQ(animator.StateLength(), 0.8f);
  EXPECT_FLOAT_EQ(chest.AnchoredPosition().x, 120);
  animator.SetFloat("amount", 0.25f);
  animator.Play("Filled");
  game.Run(3);
  // Here the parameter sets the position and not the time: 100 + 0.25 * 100 is 125, even after
  // three seconds, and an amount of 1 gives 200.
  EXPECT_FLOAT_EQ(chest.AnchoredPosition().x, 125);
  animator.SetFloat("amount", 1);
  game.Run();
  EXPECT_FLOAT_EQ(chest.AnchoredPosition().x, 200);
}

TEST_F(AnimatorTest, HidingStartsAnewAndLosesTriggers) {
  animator.SetTrigger("open");
  game.Run(0.4f);
  EXPECT_GT(chest.AnchoredPosition().x, 110);
  animator.SetTrigger("open");
  chest.SetActive(false);
  // One trigger is set before hiding and one while hidden. Neither may survive, so the lid is
  // closed and at rest when it is shown again.
  animator.SetTrigger("open");
  EXPECT_EQ(animator.StateName(), "");
  game.Run(1);
  EXPECT_EQ(hinge.bangs, 0);
  chest.SetActive(true);
  game.Run(0.2f);
  EXPECT_EQ(animator.StateName(), "Closed");
  EXPECT_EQ(chest.AnchoredPosition().x, 100);
}

TEST(AnimatorData, TellsFileAndLineOfWhatIsWrong) {
  struct {
    const char* text;
    const char* error;
  } cases[] = {
      {"<Animator>\n<State name='A'>", "x:2: "},
      {"<Animator>\n<State name='A'/>\n<Transition to='B' after='1'/></Animator>",
       "x:3: no state B"},
      {"<Animator>\n<State name='A'>\n<Clip property='y'>0:a</Clip></State></Animator>",
       "x:3: not a number: a"},
      {"<Animator><State name='A'/>\n<Transition to='A' when='open'/></Animator>",
       "x:2: no parameter open"},
  };
  for (const auto& wrong : cases) {
    try {
      AnimatorData::Parse("x", wrong.text);
      ADD_FAILURE() << wrong.text;
    } catch (const std::runtime_error& error) {
      // Searching backwards from position 0 can match just the beginning, so this compares a
      // prefix. File, line and the given words are fixed, while the rest of the message may
      // change.
      EXPECT_EQ(std::string(error.what()).rfind(wrong.error, 0), 0u) << error.what();
    }
  }
}

}  // namespace
}  // namespace engine
