/*
 * Drives tweens and sequences on one box, frame by frame, and checks where its properties stand at
 * chosen moments. A tween is made by a free function such as MoveLocalX, shaped by chained
 * setters, and then advanced by the world's frames; no test starts one by hand. Callbacks count or
 * log their calls in local variables, so timing and silence can both be tested. The times in the
 * tests add up from one Run to the next.
 */
#include "engine/tween.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/image.h"
#include "engine/world.h"

namespace engine {
namespace {

class TweenTest : public ::testing::Test {
 protected:
  // Time passes in frames of 0.05 s unless told otherwise, so 0.3 s makes six. The quotient is
  // rounded because a float division can come out just under a whole number, and a plain cast
  // would then lose a frame.
  void Run(float seconds, float frame = 0.05f) {
    for (int left = static_cast<int>(std::lround(seconds / frame)); left > 0; --left) {
      world.Frame(frame);
    }
  }
  World world;
  Object& box = world.AddRoot("box");
};

TEST_F(TweenTest, ReadsItsStartWhenItStartsAndEndsExactly) {
  Tween move = MoveLocalX(box, 100, 0.3f).SetEase(Ease::kLinear).SetDelay(0.2f);
  // The box moves after the tween was made but before its delay is over. The start is read when
  // the delay ends: 40, so half of the 0.3 s later x is 40 + 60 / 2 = 70. The y of 7 is left
  // alone.
  box.SetLocalPosition({40, 7});
  Run(0.2f);
  EXPECT_FLOAT_EQ(box.LocalPosition().x, 40);
  Run(0.15f);
  EXPECT_NEAR(box.LocalPosition().x, 70, 0.01f);
  Run(0.15f);
  EXPECT_EQ(box.LocalPosition(), (Vec2{100, 7}));
  EXPECT_FALSE(move.IsActive());
}

TEST_F(TweenTest, LaterTweenOfTheSamePropertyReplacesTheEarlier) {
  bool firstDone = false;
  MoveLocalX(box, 100, 1).OnComplete([&] { firstDone = true; });
  MoveLocalY(box, 50, 1);
  Run(0.5f);
  // Takes x over from the first tween, whose callback must then stay silent. The y tween counts as
  // another property and still reaches 50.
  MoveLocalX(box, -20, 0.2f);
  Run(1);
  EXPECT_EQ(box.LocalPosition(), (Vec2{-20, 50}));
  EXPECT_FALSE(firstDone);
}

TEST_F(TweenTest, KilledStaysCompletedJumpsDestroyedIsSilent) {
  int calls = 0;
  Tween killed = MoveLocalX(box, 100, 1).SetEase(Ease::kLinear).OnComplete([&] { ++calls; });
  Run(0.5f);
  // Half of a linear second leaves x at 50, and a killed tween neither moves on nor reports its
  // end.
  killed.Kill();
  Run(1);
  EXPECT_EQ(calls, 0);
  EXPECT_NEAR(box.LocalPosition().x, 50, 0.01f);
  Tween completed = MoveLocalX(box, 80, 1).OnComplete([&] { ++calls; });
  completed.Complete();
  EXPECT_FLOAT_EQ(box.LocalPosition().x, 80);
  EXPECT_EQ(calls, 1);
  Sequence().Append(MoveLocalX(box, 20, 1)).Append(ScaleTo(box, 3, 1));
  Run(0.5f);
  // With true, the tweens jump to their ends before they go. Both members of the sequence count,
  // even the scaling, whose turn had not come after 0.5 s.
  EXPECT_EQ(KillTweens(box, true), 2);
  EXPECT_FLOAT_EQ(box.LocalPosition().x, 20);
  EXPECT_FLOAT_EQ(box.Scale().x, 3);
  MoveLocalX(box, 0, 1).OnComplete([&] { ++calls; });
  Run(0.5f);
  box.Destroy();
  Run(2);
  EXPECT_EQ(calls, 1);
  EXPECT_TRUE(world.Errors().empty());
}

TEST_F(TweenTest, PunchesSwingAndEndWhereTheyBegan) {
  box.SetRotation(30);
  PunchRotation(box, 10, 1, 4);
  PunchScale(box, {0.5f, 0.5f}, 1, 4);
  float low = 30, high = 30, large = 1;
  // Samples every frame of the one second, since the extremes lie between the ends. The extra 0.1
  // s afterwards gives the punches room to finish, and the end must then be exact.
  for (int i = 0; i < 20; ++i) {
    Run(0.05f);
    low = std::min(low, box.Rotation());
    high = std::max(high, box.Rotation());
    large = std::max(large, box.Scale().x);
  }
  EXPECT_LT(low, 25);
  EXPECT_GT(high, 35);
  EXPECT_GT(large, 1.3f);
  Run(0.1f);
  EXPECT_EQ(box.Rotation(), 30);
  EXPECT_EQ(box.Scale(), Vec2(1, 1));
}

TEST_F(TweenTest, SequenceKeepsItsOrderOfTime) {
  std::string order;
  // Append puts the scaling at 0 to 0.2 s and Join starts the move beside it. "a" therefore falls
  // at 0.2 s and "b", after the wait, at 0.5 s. CallAt counts from the start of the sequence, so
  // "c" comes first although it is added last, and "d" follows "b" in the same frame.
  Sequence()
      .Append(ScaleTo(box, 2, 0.2f))
      .Join(MoveLocalX(box, 10, 0.1f))
      .Call([&] { order += "a"; })
      .Wait(0.3f)
      .Call([&] { order += "b"; })
      .CallAt(0.1f, [&] { order += "c"; })
      .OnComplete([&] { order += "d"; });
  Run(0.15f);
  EXPECT_EQ(order, "c");
  EXPECT_FLOAT_EQ(box.LocalPosition().x, 10);
  Run(0.05f);
  EXPECT_EQ(order, "ca");
  EXPECT_EQ(box.Scale(), (Vec2{2, 2}));
  Run(0.3f);
  EXPECT_EQ(order, "cabd");
}

TEST_F(TweenTest, SequenceCanBeRestartedWhileItRunsAndAfterItsEnd) {
  int ends = 0;
  Sequence rise;
  rise.Append(MoveLocalY(box, 150, 0.2f)).Wait(0.2f).Call([&] { ++ends; });
  Run(0.3f);
  // Moves the box away so that reaching 150 again proves the second run. The call lies 0.4 s after
  // a restart, hence no end yet 0.3 s later.
  box.SetLocalPosition({0, -40});
  rise.Restart();
  Run(0.3f);
  EXPECT_EQ(ends, 0);
  EXPECT_FLOAT_EQ(box.LocalPosition().y, 150);
  Run(0.1f);
  EXPECT_EQ(ends, 1);
  rise.Restart();
  Run(1);
  EXPECT_EQ(ends, 2);
}

TEST_F(TweenTest, LoopsStartAgainOrTurnBack) {
  MoveLocalX(box, 10, 0.1f).SetLoops(3);
  Run(0.3f);
  EXPECT_FLOAT_EQ(box.LocalPosition().x, 10);
  box.SetLocalPosition({});
  MoveLocalX(box, 10, 0.1f).SetLoops(2, Loop::kYoyo);
  Run(0.1f);
  EXPECT_FLOAT_EQ(box.LocalPosition().x, 10);
  Run(0.1f);
  EXPECT_FLOAT_EQ(box.LocalPosition().x, 0);

  Image& image = box.Add<Image>();
  Sequence glitter;
  // Endless loops of 0.2 s: after 0.5 s the third has just faded out, after 0.6 s it is back.
  // KillTweens on the box finds both fades through its Image.
  glitter.Append(Fade(image, 0, 0.1f)).Append(Fade(image, 1, 0.1f)).SetLoops(-1);
  Run(0.5f);
  EXPECT_NEAR(image.GetColor().a, 0, 0.01f);
  Run(0.1f);
  EXPECT_NEAR(image.GetColor().a, 1, 0.01f);
  EXPECT_EQ(KillTweens(box), 2);
}

TEST_F(TweenTest, SequencesGoBackAndForthAsOftenAsAsked) {
  Sequence swing;
  swing.Append(MoveLocalX(box, 10, 0.1f)).Append(MoveLocalX(box, 30, 0.1f));
  swing.SetLoops(4, Loop::kYoyo);
  // Forwards the path is 0, 10, 30 and backwards 30, 10, 0, so each pass meets 10 halfway.
  for (float end : {30, 0, 30, 0}) {
    Run(0.1f);
    EXPECT_FLOAT_EQ(box.LocalPosition().x, 10);
    Run(0.1f);
    EXPECT_FLOAT_EQ(box.LocalPosition().x, end);
  }
  EXPECT_FALSE(swing.IsActive());
}

TEST_F(TweenTest, SequencesHoldOthersAndCanRestartFromInside) {
  int turns = 0;
  Sequence inner, outer;
  inner.Append(MoveLocalX(box, 10, 0.1f)).Append(MoveLocalX(box, 20, 0.1f).SetDelay(0.1f));
  outer.Wait(0.1f).Append(inner).Call([&] {
    // One turn lasts 0.4 s: wait, move, delay, move. A restart from within the call keeps
    // OnComplete from running, so turns reads 1 and 2 on the way; the third turn is let through
    // and adds 10, which makes 13.
    if (++turns < 3) outer.Restart();
  });
  outer.OnComplete([&] { turns += 10; });
  Run(0.2f);
  EXPECT_FLOAT_EQ(box.LocalPosition().x, 10);
  Run(0.2f);
  EXPECT_FLOAT_EQ(box.LocalPosition().x, 20);
  EXPECT_EQ(turns, 1);
  Run(0.4f);
  EXPECT_EQ(turns, 2);
  Run(0.4f);
  EXPECT_EQ(turns, 13);
}

TEST_F(TweenTest, NothingIsDoneToATargetThatIsGone) {
  int calls = 0;
  Tween paused = MoveLocalX(box, 100, 1).OnComplete([&] { ++calls; });
  paused.Pause();
  // Destroys the target in the last step of its own tween, just before OnComplete would be due.
  // The exact comparison relies on the end value arriving as 1.
  auto destroyAtEnd = [&](float part) {
    if (part == 1) box.Destroy();
  };
  Change(
      box, [] { return 0.f; }, destroyAtEnd, 1, 0.1f)
      .OnComplete([&] { ++calls; });
  Run(0.2f);
  paused.Complete();
  EXPECT_EQ(calls, 0);
}

TEST_F(TweenTest, HiddenTargetsGoOn) {
  MoveLocalX(box, 100, 0.1f);
  box.SetActive(false);
  Run(0.1f);
  EXPECT_FLOAT_EQ(box.LocalPosition().x, 100);
}

TEST_F(TweenTest, BlendedRotationsAddUp) {
  BlendRotateBy(box, 90, 0.2f);
  BlendRotateBy(box, -30, 0.4f);
  Run(0.4f);
  EXPECT_NEAR(box.Rotation(), 60, 0.01f);
  // 350 and -10 degrees are the same direction, and Rotation gives the signed form.
  RotateTo(box, 350, 0.1f);
  Run(0.1f);
  EXPECT_NEAR(box.Rotation(), -10, 0.01f);
}

TEST_F(TweenTest, EasesReachBothEnds) {
  // Walks the enum by number, so an ease declared after kFlash would not be tested.
  for (int ease = 0; ease <= static_cast<int>(Ease::kFlash); ++ease) {
    EXPECT_NEAR(Apply(static_cast<Ease>(ease), 0.0001f), 0, 0.02f) << ease;
    EXPECT_NEAR(Apply(static_cast<Ease>(ease), 0.9999f), 1, 0.02f) << ease;
  }
  EXPECT_GT(Apply(Ease::kOutBack, 0.7f), 1);
  // 1 - (1 - 0.5)² = 0.75.
  EXPECT_FLOAT_EQ(Apply(Ease::kOutQuad, 0.5f), 0.75f);
}

}  // namespace
}  // namespace engine
