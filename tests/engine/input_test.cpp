/*
 * Feeds fingers, keys and the back key to a world's input and checks which object gets them, and
 * when. Layouts are written as XML, and the harness turns taps and drags on names or points into
 * finger events and runs the frames in which the input hands them out. Some tests read the order
 * of calls from a shared list that Listener fills and the fixture empties; others count the calls
 * of onTap. Much of it is about second taps that land on something the first one has just brought
 * up.
 */
#include "engine/input.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/binding.h"
#include "engine/button.h"
#include "engine/graphic.h"
#include "engine/image.h"
#include "engine/input_field.h"
#include "tests/support/harness.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> heard;
std::vector<std::string> TakeHeard() { return std::exchange(heard, {}); }

// Writes down what it hears, and takes what its layout says.
class Listener : public Touchable {
 public:
  bool takesTaps = false, takesDrags = false;
  bool OnPress(const Touch&) override { return Hear("press", takesTaps); }
  void OnRelease(const Touch&) override { Hear("release", true); }
  bool OnTap(const Touch&) override { return Hear("tap", takesTaps); }
  bool OnDragBegin(const Touch&) override { return Hear("drag", takesDrags); }
  void OnDragEnd(const Touch&) override { Hear("drop", true); }

  static constexpr auto scene =
      Scene(Setting<&Listener::takesTaps>, Setting<&Listener::takesDrags>);

 private:
  // Writes an entry only if the touch was taken; the answer tells the input whether to ask the
  // next object above.
  bool Hear(const std::string& what, bool takes) {
    if (takes) heard.push_back(Owner().name + " " + what);
    return takes;
  }
};
const Components<Listener> components;

class InputTest : public testing::Test {
 protected:
  InputTest() { heard.clear(); }
  tests::Harness game;
  // Declared after game, because it is bound to that object's world.
  Input& input = *game.world.input;
};

TEST_F(InputTest, TouchesGoUpToWhoTakesThem) {
  game.OpenXml(R"(
    <Box>
      <Listener name="list" takesDrags="true" size="400 400">
        <Listener name="row" takesTaps="true" size="300 100">
          <TouchArea name="text" fill="true"/>
        </Listener>
      </Listener>
    </Box>)");
  game.Tap("text");
  EXPECT_THAT(TakeHeard(), ElementsAre("row press", "row release", "row tap"));
  // The movement starts on the row, but only the list takes drags. The row then gets its release
  // and no tap.
  game.Drag({0, 0}, {0, 100});
  EXPECT_THAT(TakeHeard(), ElementsAre("row press", "list drag", "row release", "list drop"));
  // Small movements still tap; leaving the object doesn't.
  game.Drag({0, 0}, {0, 5});
  EXPECT_THAT(TakeHeard(), ElementsAre("row press", "row release", "row tap"));
  game.Press("text");
  input.Finger(0, Touch::kCancelled, {});
  game.Run();
  EXPECT_THAT(TakeHeard(), ElementsAre("row press", "row release"));
}

TEST_F(InputTest, FrontMostTakesAndTextsGroupsMasksAndFlatObjectsLetThrough) {
  Object& root = game.OpenXml(R"(
    <Box>
      <TouchArea name="behind" size="200 200"/>
      <Box name="group"><TouchArea name="front" size="200 200"/></Box>
      <Label text="a text" size="200 200"/>
    </Box>)");
  EXPECT_EQ(input.At({0, 0})->name, "front");
  Object& group = *root.Find("group");
  group.Add<Group>().takesTouches = false;
  EXPECT_EQ(input.At({0, 0})->name, "behind");
  group.Get<Group>()->takesTouches = true;
  group.SetScale(0);
  EXPECT_EQ(input.At({0, 0})->name, "behind");
  group.SetScale(1);
  group.Add<Mask>();
  // Shrinks the group to 50 by 50 around the middle. The mask then covers -25 to 25, so a touch at
  // 60, 0 falls through to behind although front itself reaches to 100.
  group.SetAnchors({0.5f, 0.5f});
  group.SetSizeDelta({50, 50});
  EXPECT_EQ(input.At({0, 0})->name, "front");
  EXPECT_EQ(input.At({60, 0})->name, "behind");
  root.SetActive(false);
  EXPECT_EQ(input.At({0, 0}), nullptr);
}

TEST_F(InputTest, ButtonsNeedBothFlags) {
  Object& root = game.OpenXml(R"(<Group><Button name="btn" style="green"/></Group>)");
  Button& button = game.Get<Button>("btn");
  int taps = 0;
  button.onTap = [&] { ++taps; };
  // Only the first of these four taps counts: after it the button's own flag, its component and
  // its group are switched off one at a time.
  game.Tap("btn");
  button.SetInteractable(false);
  game.Tap("btn");
  button.SetInteractable(true);
  button.SetEnabled(false);
  game.Tap("btn");
  button.SetEnabled(true);
  root.Get<Group>()->interactable = false;
  game.Tap("btn");
  EXPECT_EQ(taps, 1);
  root.Get<Group>()->interactable = true;
  // A button may destroy itself with its action.
  button.onTap = [&] {
    ++taps;
    root.Destroy();
    // Replaces the function while it is running, so it comes after the last use of the captures.
    button.onTap = nullptr;
  };
  game.Tap("btn");
  EXPECT_EQ(taps, 2);
}

TEST_F(InputTest, HiddenOrLeftButtonsAreNotTapped) {
  game.OpenXml(R"(
    <Box>
      <Button name="back" size="300 300"/>
      <Button name="btn" style="green"/>
    </Box>)");
  Button& button = game.Get<Button>("btn");
  std::string taps;
  button.onTap = [&] { taps += "f"; };
  game.Get<Button>("back").onTap = [&] { taps += "b"; };
  game.Press("btn");
  // Hidden between press and release, so neither this button nor the one behind it may take the
  // release as a tap.
  button.Owner().SetActive(false);
  game.Release();
  button.Owner().SetActive(true);
  // Begins on the button and ends outside, then the other way round. A tap needs both on the same
  // button.
  game.Drag({0, 0}, {0, 600});
  game.Drag({0, 600}, {0, 0});
  EXPECT_EQ(taps, "");
  game.Tap("btn");
  EXPECT_EQ(taps, "f");
}

TEST_F(InputTest, AQuickSecondTapIsMeantForWhatStoodThereAtTheFirst) {
  Object& root = game.OpenXml(R"(
    <Box>
      <Button name="behind" color="white" size="300 300"/>
      <Button name="first" color="white" size="200 200"/>
      <Button name="new" color="white" size="200 200"/>
      <Button name="beside" color="white" size="50 50" y="200"/>
      <TouchArea name="pawn" size="100 100"><add:Button/></TouchArea>
      <Box name="page" size="200 200"><Button name="tab" fill="true"/></Box>
      <Button name="dear" color="white" size="200 200" costs="true"/>
    </Box>)");
  std::string taps;
  for (const char* name : {"behind", "new", "beside", "pawn", "page/tab", "dear"}) {
    root.Find(name)->Get<Button>()->onTap = [&taps, name] { taps += name; };
  }
  // The first tap puts another thing in the place of what it was on.
  auto tapTwice = [&](const char* shown, float pause, Vec2 second, float frame = 1 / 60.f) {
    // Puts the scene back for each case, as the one before left its own things shown.
    for (const char* name : {"new", "beside", "pawn", "page", "dear"}) {
      root.Find(name)->SetActive(false);
    }
    root.Find("first")->SetActive(true);
    root.Find("first")->Get<Button>()->onTap = [&] {
      root.Find("first")->SetActive(false);
      // Rows do that when they are filled anew.
      for (bool isShown : {false, true}) root.Find("behind")->SetActive(isShown);
      root.Find(shown)->SetActive(true);
    };
    // Long enough for the taps of the case before to be forgotten.
    game.Run(1);
    game.TapAt({});
    // Only the pause runs with the given frame length; the second tap is made at the usual one
    // again.
    game.frame = frame;
    game.Run(pause);
    game.frame = 1 / 60.f;
    game.TapAt(second);
    return std::exchange(taps, "");
  };
  EXPECT_EQ(tapTwice("new", 0.1f, {10, 10}), "");
  // So the wait for an ordinary button ends somewhere between 0.1 and 0.4 seconds.
  EXPECT_EQ(tapTwice("new", 0.4f, {10, 10}), "new");
  // The 0.6 seconds are just two frames here, so time alone doesn't open the button.
  EXPECT_EQ(tapTwice("new", 0.6f, {10, 10}, 0.3f), "") << "it was being made all that time";
  // The point hits behind, which the first tap has hidden and shown again, but which still counts
  // as having stood there.
  EXPECT_EQ(tapTwice("beside", 0.1f, {10, 10}), "behind");
  EXPECT_EQ(tapTwice("beside", 0.1f, {0, 200}), "beside");
  EXPECT_EQ(tapTwice("page", 0.1f, {10, 10}), "") << "no picture, but as new as its page";
  EXPECT_EQ(tapTwice("pawn", 0.1f, {10, 10}), "pawn") << "it stood there, and can move now";
  // What costs something waits longer: 0.6 seconds are refused and 0.7 accepted.
  EXPECT_EQ(tapTwice("dear", 0.6f, {10, 10}), "") << "it costs something";
  EXPECT_EQ(tapTwice("dear", 0.7f, {10, 10}), "dear");
  game.TapAt({10, 10});
  EXPECT_EQ(std::exchange(taps, ""), "dear") << "that was meant for it";
  root.Find("behind")->Get<Button>()->costs = true;
  // The same covered button was accepted after 0.1 seconds above, when it cost nothing.
  EXPECT_EQ(tapTwice("beside", 0.6f, {10, 10}), "") << "it lay covered";
  root.Find("beside")->SetActive(false);
  game.Run(1);
  root.Find("new")->SetActive(true);
  game.TapAt({10, 10});
  EXPECT_EQ(taps, "new") << "nobody has tapped there for long";
}

// As the dice does at each turn, below the button that ends the automatic play.
TEST_F(InputTest, WhatWasTappedLongAgoMayComeAndGo) {
  Object& root = game.OpenXml(R"(
    <Box>
      <Button name="dice" color="white" size="200 200"/>
      <Button name="auto" color="white" size="200 200" active="false"/>
    </Box>)");
  int taps = 0;
  root.Find("auto")->Get<Button>()->onTap = [&] { ++taps; };
  game.TapAt({});
  root.Find("dice")->SetActive(false);
  game.Run(1);
  root.Find("auto")->SetActive(true);
  // Showing the dice again must not renew the tap on it, which is over a second old, or the button
  // lying on it would refuse its first tap.
  for (bool isShown : {true, false}) {
    root.Find("dice")->SetActive(isShown);
    game.Run(0.1f);
  }
  game.TapAt({});
  EXPECT_EQ(taps, 1);
}

TEST_F(InputTest, ASecondTapIsCountedFromTheEndOfASlowFirstOne) {
  Object& root = game.OpenXml(R"(
    <Box>
      <Button name="first" color="white" size="200 200"/>
      <Button name="dear" color="white" size="200 200" costs="true" active="false"/>
    </Box>)");
  int taps = 0;
  root.Find("first")->Get<Button>()->onTap = [&] { root.Find("dear")->SetActive(true); };
  root.Find("dear")->Get<Button>()->onTap = [&] { ++taps; };
  game.Press("first");
  game.Run(0.4f);
  game.Release();
  // This makes 0.9 seconds since the press but 0.5 since the release. Counted from the press, the
  // button would be open by now; counted from the release, it opens only with the 0.2 seconds
  // below.
  game.Run(0.5f);
  game.TapAt({});
  EXPECT_EQ(taps, 0);
  game.Run(0.2f);
  game.TapAt({});
  EXPECT_EQ(taps, 1);
}

TEST_F(InputTest, ATapAfterADragIsNoSecondOne) {
  Object& root = game.OpenXml(R"(
    <Box>
      <ScrollView name="old" size="300 300"><Box size="300 900"><Image fill="true"/></Box></ScrollView>
      <Button name="new" color="white" size="200 200" costs="true" active="false"/>
    </Box>)");
  int taps = 0;
  root.Find("new")->Get<Button>()->onTap = [&] { ++taps; };
  // A drag ends with a release too, but it has tapped nothing, so the new button is open after 0.1
  // seconds.
  game.Drag({}, {0, 100});
  root.Find("old")->SetActive(false);
  root.Find("new")->SetActive(true);
  game.Run(0.1f);
  game.TapAt({});
  EXPECT_EQ(taps, 1);
}

TEST_F(InputTest, AQuickSecondTapLeavesTheKeyboardThatTheFirstHasOpened) {
  Object& root = game.OpenXml(R"(
    <Box>
      <Button name="write" color="white" size="200 200"/>
      <Button name="shade" color="white" size="400 400" active="false"/>
      <InputField name="field" size="300 80" y="300"/>
    </Box>)");
  auto& field = game.Get<InputField>("field");
  game.Get<Button>("write").onTap = [&] {
    // The shade covers the point of the second tap, and a tap on it normally takes the focus from
    // the field. The quick one must not even do that, while the one half a second later does.
    root.Find("shade")->SetActive(true);
    field.Focus();
  };
  game.TapAt({});
  game.TapAt({});
  EXPECT_TRUE(field.IsFocused());
  game.Run(0.5f);
  game.TapAt({});
  EXPECT_FALSE(field.IsFocused());
}

TEST_F(InputTest, APressedButtonSinksWithAllThatIsOnIt) {
  game.OpenXml(R"(<Box><Button name="btn" style="green" text="OK"/></Box>)");
  Object& text = game.Find("btn/text");
  float up = text.Position().y;
  game.Press("btn");
  EXPECT_LT(text.Position().y, up);
  // The object of the button keeps its own place; what moves is what is shown on it.
  EXPECT_EQ(game.Find("btn").LocalPosition().y, 0);
  game.Release();
  EXPECT_EQ(text.Position().y, up);
}

TEST_F(InputTest, ASwitchedOffButtonIsGreyWithAllThatIsOnIt) {
  game.OpenXml(R"(
    <Box>
      <Button name="btn" style="green" icon="ui/play">
        <Box><Image name="badge" sprite="ui/badge"/></Box>
      </Button>
    </Box>)");
  // Off first and then on, so the grey is also seen to go away again, from nested parts too.
  for (bool isOn : {false, true}) {
    game.Get<Button>("btn").SetInteractable(isOn);
    for (const char* part : {"btn", "icon", "badge"}) {
      EXPECT_EQ(game.Get<Image>(part).IsGrey(), !isOn) << part;
    }
  }
}

TEST_F(InputTest, AFailedHandlerStopsNoOtherFinger) {
  game.OpenXml(R"(
    <Box>
      <InputField name="field" size="300 80" y="300"/>
      <Button name="one" style="green"/>
      <Button name="two" style="green" y="-300"/>
    </Box>)");
  auto fail = [](auto&&...) { throw std::runtime_error("broken"); };
  int taps = 0;
  game.Get<InputField>("field").onChange = fail;
  game.Get<InputField>("field").onEndEdit = fail;
  game.Get<Button>("one").onTap = [&] { ++taps; };
  game.Get<Button>("two").onTap = [&] { ++taps; };
  // Leaves the field focused, so pressing the buttons ends its edit and onEndEdit throws while
  // both fingers are being handled. With the failure of onChange that makes two errors.
  game.Type("field", "a");
  auto both = [&](Touch::Phase phase) {
    input.Finger(0, phase, game.world.WorldToPixels({0, 0}));
    input.Finger(1, phase, game.world.WorldToPixels({0, -300}));
    game.Run();
  };
  both(Touch::kBegan);
  both(Touch::kEnded);
  EXPECT_EQ(taps, 2);
  EXPECT_EQ(game.TakeErrors().size(), 2u);
}

TEST_F(InputTest, OnePhaseAFrameAndOneFingerWithoutMultiTouch) {
  auto phases = [&] {
    game.Run();
    std::vector<std::pair<int, int>> seen;
    for (const Touch& touch : input.Touches()) seen.emplace_back(touch.finger, touch.phase);
    return seen;
  };
  using Seen = std::pair<int, int>;
  // A tap that is over before the frame.
  input.Finger(1, Touch::kBegan, {10, 10});
  // Begin and end both arrive before the frame. The end is kept for the next one, or the press
  // would never be seen.
  input.Finger(1, Touch::kEnded, {10, 10});
  EXPECT_THAT(phases(), ElementsAre(Seen(1, Touch::kBegan)));
  EXPECT_THAT(phases(), ElementsAre(Seen(1, Touch::kEnded)));
  EXPECT_THAT(phases(), IsEmpty());

  input.Finger(1, Touch::kBegan, {10, 10});
  input.Finger(2, Touch::kBegan, {20, 10});
  EXPECT_THAT(phases(), ElementsAre(Seen(1, Touch::kBegan), Seen(2, Touch::kBegan)));
  input.Finger(2, Touch::kMoved, {25, 10});
  input.Finger(2, Touch::kMoved, {30, 10});
  EXPECT_THAT(phases(), ElementsAre(Seen(1, Touch::kStationary), Seen(2, Touch::kMoved)));
  // Two moves before one frame become one, from 20 to 30.
  EXPECT_EQ(input.Touches()[1].movedPixels, Vec2(10, 0));
  input.Finger(1, Touch::kEnded, {10, 10});
  input.Finger(2, Touch::kEnded, {30, 10});
  game.Run();

  input.SetMultiTouch(false);
  input.Finger(1, Touch::kBegan, {10, 10});
  input.Finger(2, Touch::kBegan, {20, 10});
  // The second finger is ignored from begin to end, so its release changes nothing for the first.
  input.Finger(2, Touch::kEnded, {20, 10});
  EXPECT_THAT(phases(), ElementsAre(Seen(1, Touch::kBegan)));
  EXPECT_THAT(phases(), ElementsAre(Seen(1, Touch::kStationary)));
}

TEST_F(InputTest, BackAndKeysLastOneFrame) {
  input.Back();
  input.Key('m');
  game.Run();
  EXPECT_TRUE(input.BackPressed());
  EXPECT_TRUE(input.KeyPressed('m'));
  // Nothing is cleared by hand; the next frame forgets both.
  game.Run();
  EXPECT_FALSE(input.BackPressed());
  EXPECT_FALSE(input.KeyPressed('m'));
}

}  // namespace
}  // namespace engine
