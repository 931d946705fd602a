#include <gmock/gmock.h>

#include <cmath>

#include "engine/image.h"
#include "foundation/device_manager.h"
#include "foundation/event_manager.h"
#include "foundation/widgets/bezier_animation.h"
#include "foundation/widgets/button_scale.h"
#include "foundation/widgets/button_toggler.h"
#include "foundation/widgets/count_handler.h"
#include "foundation/widgets/currency_flight.h"
#include "foundation/widgets/fillbar.h"
#include "foundation/widgets/floating_message.h"
#include "foundation/widgets/scene_background.h"
#include "foundation/widgets/swipe_detector.h"
#include "foundation/widgets/text_int_hold.h"
#include "foundation/widgets/text_type_effect.h"
#include "foundation/widgets/video_player_progress_bar.h"
#include "tests/support/harness.h"

namespace game {
namespace {

using testing::ElementsAre;

class Widgets : public testing::Test {
 protected:
  // What a label shows, change by change.
  std::vector<std::string> Watch(Label& label, float seconds) {
    std::vector<std::string> shown{label.GetText()};
    for (float passed = 0; passed < seconds; passed += game.frame) {
      game.Run();
      if (label.GetText() != shown.back()) shown.push_back(label.GetText());
    }
    return shown;
  }

  tests::Harness game;
};

constexpr const char* kBar = R"(
  <Fillbar size="400 44">
    <Image style="progress" fillId="fillbarImage" textId="counter" text="" amount="0"/>
  </Fillbar>)";

TEST_F(Widgets, BarFillsToItsCap) {
  auto& bar = *game.OpenXml(kBar).Get<Fillbar>();
  struct {
    int count, cap;
    const char* text;
    float fill;
    bool full;
  } cases[] = {{5, 10, "5/10", 0.5f, false},
               {12, 10, "12/10", 1, true},
               {-3, 10, "-3/10", 0, false},
               {3, 0, "3/0", 0, false}};
  for (auto& each : cases) {
    EXPECT_EQ(bar.UpdateBar(each.count, each.cap), each.full);
    EXPECT_TRUE(game.Shows(each.text));
    EXPECT_EQ(game.Get<Image>("fill").FillAmount(), each.fill) << each.text;
  }
}

TEST_F(Widgets, BarCountsDown) {
  auto& bar = *game.OpenXml(kBar).Get<Fillbar>();
  auto& label = game.Get<Label>("text");
  auto& fill = game.Get<Image>("fill");
  bar.UpdateBar(7, 10);
  bar.ChangeFill(10, 2, 4);
  EXPECT_THAT(Watch(label, 0.5f), ElementsAre("7/10", "6/10", "5/10"));
  EXPECT_GT(fill.FillAmount(), 0.4f);
  EXPECT_THAT(Watch(label, 1), ElementsAre("5/10", "4/10"));
  EXPECT_FLOAT_EQ(fill.FillAmount(), 0.4f);
  EXPECT_FALSE(bar.IsRepeating("CounterAnim"));

  // Nothing to count down from, and no cap.
  bar.UpdateBar(0, 10);
  bar.ChangeFill(10, 2, 6);
  EXPECT_EQ(label.GetText(), "6/10");
  bar.ChangeFill(0, 2, 0);
  game.Run(1.5f);
  EXPECT_EQ(label.GetText(), "0/0");
  EXPECT_EQ(fill.FillAmount(), 0);
  label.SetText("a lot");
  bar.ChangeFill(10, 2, 3);
  EXPECT_EQ(label.GetText(), "3/10");
}

TEST_F(Widgets, NumbersOnBadgesAndPools) {
  game.OpenXml(R"(
    <Box>
      <CountHandler name="badge"><Label id="count"/></CountHandler>
      <Label name="pool"><add:TextIntHold/></Label>
    </Box>)");
  auto& badge = game.Get<CountHandler>("badge");
  badge.UpdateCount(0);
  EXPECT_FALSE(game.IsShown("badge"));
  badge.UpdateCount(12);
  EXPECT_EQ(game.Get<Label>("badge/count").GetText(), "12");

  auto& pool = game.Get<TextIntHold>("pool");
  pool.UpdateNum(1000);
  pool.UpdateNum(500);
  EXPECT_EQ(game.Get<Label>("pool").GetText(), "1.5K");
}

TEST_F(Widgets, TipsTakeTurns) {
  Object& tips = game.OpenXml(R"(
    <LoadingTips changeTipsTime="1" loadingTips="a|b|c"><Locale id="text"/></LoadingTips>)");
  auto& label = *tips.Find("text")->Get<Label>();
  std::string first = label.GetText();
  std::vector<std::string> expected = {"a", "b", "c", "a", "b"};
  if (first == "b") expected.erase(expected.begin());
  expected.resize(4);
  EXPECT_EQ(Watch(label, 4.2f), expected);
}

TEST_F(Widgets, TypesWholeCharacters) {
  Object& typed = game.OpenXml(R"(
    <TextTypeEffect _infoText="é👍🏽a" TypingDelay="0.1"><Label id="_bubbleText"/></TextTypeEffect>)");
  auto& effect = *typed.Get<TextTypeEffect>();
  effect.TypeTheText();
  auto& label = *typed.Find("_bubbleText")->Get<Label>();
  EXPECT_THAT(Watch(label, 0.5f), ElementsAre("é", "é👍🏽", "é👍🏽a"));
  effect.NullTheText();
  EXPECT_EQ(label.GetText(), "");
}

TEST_F(Widgets, FloatingMessageComesAndGoes) {
  game.OpenXml(R"(
    <FloatingMessage size="500 100">
      <Image id="container anim" fill="true">
        <add:Animator machine="Common/FloatingMessage"/>
        <Locale id="message"/>
      </Image>
    </FloatingMessage>)");
  EXPECT_FALSE(game.IsShown("container"));
  Raise("float-message", "Hello");
  game.Run(1);
  EXPECT_TRUE(game.Shows("Hello"));
  EXPECT_EQ(game.Find("container").Scale(), Vec2(1, 1));
  game.Run(1.5f);
  EXPECT_EQ(game.Find("container").Scale(), Vec2(0, 0));
}

// Counts the calls of its layout.
class Swiped : public Component {
 public:
  void OnSwipe(std::string way) { ways.push_back(way); }
  std::vector<std::string> ways;
  static constexpr auto scene = Scene(Tap<&Swiped::OnSwipe>);
};
const Components<Swiped> components;

TEST_F(Widgets, SwipesGoTheLongerWay) {
  struct {
    const char* settings;
    Vec2 from;
    std::vector<Vec2> moves;
    std::vector<std::string> ways;
  } cases[] = {
      {"", {400, 640}, {{415, 640}}, {}},
      {"", {400, 640}, {{400, 665}}, {"up"}},
      {"", {400, 640}, {{400, 615}}, {"down"}},
      {"", {400, 640}, {{430, 665}}, {"right"}},
      {"", {400, 640}, {{370, 665}}, {"left"}},
      {"", {400, 640}, {{430, 670}}, {}},
      {"", {400, 640}, {{425, 640}, {435, 640}, {450, 640}}, {"right", "right"}},
      {"detectOnlyAfterRelease='true'", {400, 640}, {{425, 640}, {450, 640}}, {"right"}},
      {"detectOnlyInsideObject='true' detectOnlyAfterRelease='true'", {400, 640}, {{650, 640}}, {}},
      {"detectOnlyInsideObject='true'", {400, 640}, {{650, 640}}, {"right"}},
  };
  for (auto& each : cases) {
    Object& page = game.OpenXml(
        "<Swiped size='200 200'><add:SwipeDetector onSwipeLeft='OnSwipe(left)' "
        "onSwipeRight='OnSwipe(right)' onSwipeUp='OnSwipe(up)' onSwipeDown='OnSwipe(down)' " +
        std::string(each.settings) + "/></Swiped>");
    auto touch = [&](Touch::Phase phase, Vec2 pixels) {
      game.world.input->Finger(0, phase, pixels);
      game.Run();
    };
    touch(Touch::kBegan, each.from);
    for (Vec2 to : each.moves) touch(Touch::kMoved, to);
    touch(Touch::kEnded, each.moves.back());
    EXPECT_EQ(page.Get<Swiped>()->ways, each.ways) << each.settings << each.moves[0].x;
    page.Destroy();
  }
}

TEST_F(Widgets, ASwipeOnAModalInFrontIsNotMeantForWhatIsBehind) {
  Object& page = game.OpenXml(R"xml(
    <Swiped fill="true"><add:SwipeDetector onSwipeLeft="OnSwipe(left)"/></Swiped>)xml");
  Object& modal = game.OpenXml("<BaseModal fill='true'><Image fill='true'/></BaseModal>");
  auto swipe = [&] {
    game.world.input->Finger(0, Touch::kBegan, {400, 640});
    game.Run();
    game.world.input->Finger(0, Touch::kEnded, {300, 640});
    game.Run();
    return page.Get<Swiped>()->ways.size();
  };
  EXPECT_EQ(swipe(), 0u);
  modal.Destroy();
  EXPECT_EQ(swipe(), 1u);
}

TEST_F(Widgets, CoinsFlyIntoTheirCounter) {
  Object& page = game.OpenXml(R"xml(
    <Box fill="true"><Box name="prize" size="10 10" x="-200"/><Box name="purse" size="10 10" y="400"/></Box>)xml");
  for (auto way :
       {CurrencyFlight::Way::kBurst, CurrencyFlight::Way::kRing, CurrencyFlight::Way::kStream}) {
    std::vector<int> left;
    CurrencyFlight flight{.from = *page.Find("prize"), .to = *page.Find("purse"), .layer = page};
    flight.icons = 5;
    flight.way = way;
    flight.landed = [&](int more) { left.push_back(more); };
    flight.Start();
    EXPECT_EQ(page.ChildCount(), 7u);
    Object& last = page.Child(6);
    Vec2 place;
    game.RunUntil([&] {
      if (left.size() < 5 && !last.IsDestroyed()) place = last.Position();
      return left.size() == 5;
    });
    EXPECT_THAT(left, ElementsAre(4, 3, 2, 1, 0));
    EXPECT_LT((place - Vec2{0, 400}).Length(), 20);
    game.Run(0.1f);
    EXPECT_EQ(page.ChildCount(), 2u);
  }
  // A page that closes takes them along.
  CurrencyFlight{.from = *page.Find("prize"), .to = *page.Find("purse")}.Start();
  game.Run(0.5f);
  page.Destroy();
  game.Run(3);
}

TEST_F(Widgets, ButtonsShrinkUnderTheFinger) {
  Object& layer = game.OpenXml(R"xml(
    <Swiped fill="true"><ButtonScale name="btn" style="green" scale="2" tap="OnSwipe(tap)"/></Swiped>)xml");
  auto& button = game.Get<ButtonScale>("btn");
  auto& taps = layer.Get<Swiped>()->ways;
  for (bool enabled : {true, false}) {
    button.ToggleEnable(enabled);
    taps.clear();
    game.Press("btn");
    game.Run(0.3f);
    EXPECT_FLOAT_EQ(button.Owner().Scale().x, 1.8f);
    game.Release();
    game.Run(0.3f);
    EXPECT_EQ(button.Owner().Scale(), Vec2(2, 2));
    EXPECT_EQ(taps.size(), enabled ? 1u : 0u);
  }
  // Switched off under the finger it comes back.
  game.Press("btn");
  game.Run(0.3f);
  button.SetEnabled(false);
  game.Release();
  game.Run(0.3f);
  EXPECT_EQ(button.Owner().Scale(), Vec2(2, 2));
}

TEST_F(Widgets, TogglerShowsItsState) {
  Object& layer = game.OpenXml(R"xml(
    <Swiped fill="true"><Button name="btn" style="green" tap="OnSwipe(tap)">
      <add:ButtonToggler disableState="ui/button_grey"/></Button></Swiped>)xml");
  auto& toggler = game.Get<ButtonToggler>("btn");
  auto& taps = layer.Get<Swiped>()->ways;
  Sprite green = game.Get<Image>("btn").GetSprite();
  toggler.Toggle(false);
  EXPECT_FALSE(game.Get<Image>("btn").GetSprite() == green);
  game.Tap("btn");
  EXPECT_TRUE(taps.empty());
  toggler.Toggle(true);
  game.Tap("btn");
  EXPECT_EQ(taps.size(), 1u);
}

TEST_F(Widgets, FilmBarTellsThePlace) {
  struct Listener : Component {
    void OnEnabled() override { Listen("skip_video", this, &Listener::OnSkip); }
    void OnSkip(const EventData* data) { value = PayloadOf<EventDataInt>(data)->value; }
    int value = -1;
  };
  auto& heard = game.world.AddRoot("listener").Add<Listener>();
  game.OpenXml(R"(
    <VideoPlayerProgressBar fill="true" totalWidth="700" playerWidth="600">
      <Image id="imgProgress" size="100 20" x="-290"/>
    </VideoPlayerProgressBar>)");
  // 0.5 of 700, without 50 beside the film and 10 beside the bar.
  game.TapAt({0, 0});
  EXPECT_EQ(heard.value, 290);
}

class Flights : public Widgets {
 protected:
  Object& Point(const std::string& name, Vec2 at) {
    Object& point = game.world.AddRoot(name);
    point.SetPosition(at);
    return point;
  }
  Ref<Object> Send(bool animateScale) {
    Object& coin = game.world.AddRoot("coin");
    auto& flight = coin.Add<BezierAnimation>();
    flight.p0 = from, flight.p1 = above, flight.p2 = above, flight.target = to;
    flight.DoAnim(animateScale);
    return coin;
  }
  Ref<Object> from = Point("from", {0, 0}), above = Point("above", {0, 400}),
              to = Point("to", {400, 0});
};

TEST_F(Flights, FollowTheirCurve) {
  Ref<Object> coin = Send(true);
  game.RunUntil([&] { return coin->Get<BezierAnimation>()->t >= 0.5f; });
  EXPECT_NEAR(coin->Position().x, 50, 5);
  EXPECT_NEAR(coin->Position().y, 300, 5);
  EXPECT_NEAR(coin->Scale().x, 0.75f, 0.03f);
  game.Run(0.6f);
  EXPECT_FALSE(coin);
}

TEST_F(Flights, EndWithTheirPointsAndScene) {
  Ref<Object> coin = Send(false);
  game.Run(0.2f);
  to->Destroy();
  game.Run();
  EXPECT_FALSE(coin);

  to = Point("to", {400, 0});
  coin = Send(false);
  game.Run(0.2f);
  coin->SetActive(false);
  EXPECT_FALSE(coin);
}

TEST_F(Widgets, EffectsRepeatWhileShown) {
  Object& sheet = game.Open("Test/Effects");
  Object& glare = game.Find("glare");
  Object& stars = *sheet.FindDeep("stars");
  game.RunUntil([&] { return glare.LocalPosition().x > 0; });
  game.Run(1);
  EXPECT_FLOAT_EQ(glare.LocalPosition().x, 180);
  EXPECT_EQ(stars.Scale(), Vec2(1, 1));
  game.RunUntil([&] { return glare.LocalPosition().x < 0; });
  // Hidden, it waits.
  sheet.SetActive(false);
  game.Run(1);
  glare.SetLocalPosition({7, 0});
  game.Run(3);
  EXPECT_EQ(glare.LocalPosition(), Vec2(7, 0));
  sheet.SetActive(true);
  game.RunUntil([&] { return glare.LocalPosition().x < 0; });
}

TEST_F(Widgets, BackgroundBelongsToTheGame) {
  auto sprite = [&](wire::GameType type) {
    DeviceManager::Instance()->SetGameType(type);
    Object& scene = game.OpenXml("<SceneBackground><Box name='old'/></SceneBackground>");
    EXPECT_EQ(scene.ChildCount(), 1u);
    Sprite shown = scene.Child(0).Get<Image>()->GetSprite();
    scene.Destroy();
    return shown;
  };
  Sprite ludo = sprite(wire::GameType::Ludo);
  EXPECT_TRUE(sprite(wire::GameType::Vesko) == ludo);
  EXPECT_FALSE(sprite(wire::GameType::SnakeAndLadder) == ludo);
}

}  // namespace
}  // namespace game
