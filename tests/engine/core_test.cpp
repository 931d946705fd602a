// Objects, the steps of their components, time, routines and scenes.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/animator.h"
#include "engine/binding.h"
#include "engine/tween.h"
#include "tests/support/harness.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Lives outside the fixture, so entries written while a world is being torn down can still be read
// afterwards. The tests share it, so each has to start by emptying it.
std::vector<std::string> journal;

std::vector<std::string> TakeJournal() { return std::exchange(journal, {}); }

// Writes down its steps with the name of its object.
class Witness : public Component {
 public:
  ~Witness() override = default;
  void OnCreated() override { Write("created"); }
  void OnEnabled() override { Write("enabled"); }
  void OnStart() override { Write("start"); }
  void OnUpdate() override { Write("update"); }
  void OnLateUpdate() override { Write("late"); }
  void OnDisabled() override { Write("disabled"); }
  void OnDestroyed() override { Write("destroyed"); }
  // What it does in a step.
  std::map<std::string, std::function<void()>> in;

 private:
  void Write(const std::string& step) {
    // Written before the action runs, so steps that the action brings about in other objects come
    // after this one in the journal.
    journal.push_back(Owner().name + " " + step);
    // Calls a copy of the function, which stays alive even if the action replaces its own entry. A
    // step without an entry gets an empty function and does nothing.
    if (auto action = in[step]) action();
  }
};

// Ends with its own clip event.
class Firework : public Component {
 public:
  void OnBang() { Owner().Destroy(); }
  static constexpr auto scene = Scene(Tap<&Firework::OnBang>);
};

class CoreTest : public testing::Test {
 protected:
  CoreTest() { journal.clear(); }
  // Sets the active flag before the object is placed, so the created and enabled steps of a shown
  // object run inside Place. Start waits for the next frame.
  Witness& AddWitness(const std::string& name, Object* parent = nullptr, bool active = true) {
    auto object = world.Make(name);
    object->SetActive(active);
    Witness& witness = object->Add<Witness>();
    world.Place(std::move(object), parent);
    return witness;
  }

  tests::Harness game;
  World& world = game.world;
};

TEST_F(CoreTest, StepsRunInTheirOrder) {
  Witness& a = AddWitness("a");
  EXPECT_THAT(TakeJournal(), ElementsAre("a created", "a enabled"));
  AddWitness("b", &a.Owner());
  TakeJournal();
  game.Run();
  // Each kind of step goes through all objects before the next kind begins, parent before child.
  EXPECT_THAT(TakeJournal(),
              ElementsAre("a start", "b start", "a update", "b update", "a late", "b late"));
  a.Owner().SetActive(false);
  a.Owner().SetActive(false);
  EXPECT_THAT(TakeJournal(), ElementsAre("a disabled", "b disabled"));
  game.Run();
  EXPECT_THAT(TakeJournal(), IsEmpty());
  // Switches off the component itself while its object is hidden. When the object is shown again,
  // a stays silent but its child b runs, and b gets no second start.
  a.SetEnabled(false);
  a.Owner().SetActive(true);
  game.Run();
  EXPECT_THAT(TakeJournal(), ElementsAre("b enabled", "b update", "b late"));
  a.Owner().Destroy();
  // a is disabled already, so only b is told. All disabled steps come before the first destroyed
  // one.
  EXPECT_THAT(TakeJournal(), ElementsAre("b disabled", "a destroyed", "b destroyed"));
}

TEST_F(CoreTest, HiddenObjectsAreCreatedWhenFirstShown) {
  Witness& hidden = AddWitness("hidden", nullptr, false);
  Witness& below = AddWitness("below", &hidden.Owner());
  game.Run();
  EXPECT_THAT(TakeJournal(), IsEmpty());
  EXPECT_EQ(world.FindByName("below"), &below.Owner());
  hidden.Owner().SetActive(true);
  // The whole branch is created before the first of it is enabled, so an enabled step can count on
  // the others having been created.
  EXPECT_THAT(TakeJournal(),
              ElementsAre("hidden created", "below created", "hidden enabled", "below enabled"));
  // One that was never created has nothing to undo.
  AddWitness("never", nullptr, false).Owner().Destroy();
  EXPECT_THAT(TakeJournal(), IsEmpty());
}

TEST_F(CoreTest, DestructionActsAtOnceAndFreesLater) {
  Witness& first = AddWitness("first");
  Witness& second = AddWitness("second");
  Witness& child = AddWitness("child", &second.Owner());
  Ref<Witness> watched = child;
  game.Run();
  TakeJournal();
  // Runs in the middle of the update pass, with second and child still to come. The Ref and the
  // name are gone at once, while the plain reference to child can still be read, because objects
  // are freed later.
  first.in["update"] = [&] {
    second.Owner().Destroy();
    EXPECT_FALSE(watched);
    EXPECT_EQ(world.FindByName("second"), nullptr);
    EXPECT_TRUE(child.Owner().IsDestroyed());
    first.Owner().Destroy();
  };
  game.Run();
  EXPECT_THAT(TakeJournal(),
              ElementsAre("first update", "second disabled", "child disabled", "second destroyed",
                          "child destroyed", "first disabled", "first destroyed"));
  EXPECT_TRUE(world.Roots().empty());
}

// Each case shows or hides a parent while the step of one child meddles with the others.
TEST_F(CoreTest, StepsMayMeddleWithTheTree) {
  struct Case {
    bool show;
    std::string step;
    std::function<void(Object& parent, Object& a, Object& b)> meddle;
    std::vector<std::string> steps;
  };
  // An object gets only the steps that still apply when its turn comes. A b destroyed during a's
  // created step leaves no entry, since it was never created. An a that destroys itself there gets
  // no disabled step, as it was not enabled yet. A b moved to the root while its parent is being
  // hidden stays in an active place and gets no step.
  const Case cases[] = {
      {true,
       "created",
       [](Object&, Object&, Object& b) { b.Destroy(); },
       {"a created", "a enabled"}},
      {true,
       "created",
       [](Object&, Object&, Object& b) { b.SetActive(false); },
       {"a created", "a enabled"}},
      {true,
       "created",
       [](Object& parent, Object&, Object&) { parent.SetActive(false); },
       {"a created"}},
      {true,
       "created",
       [](Object&, Object& a, Object&) { a.Destroy(); },
       {"a created", "a destroyed", "b created", "b enabled"}},
      {true,
       "created",
       [](Object&, Object& a, Object&) { a.AddChild("new").Add<Witness>(); },
       {"a created", "new created", "new enabled", "b created", "a enabled", "b enabled"}},
      {true,
       "enabled",
       [](Object& parent, Object&, Object&) { parent.SetActive(false); },
       {"a created", "b created", "a enabled", "a disabled"}},
      {true,
       "enabled",
       [](Object&, Object&, Object& b) { b.SetParent(nullptr); },
       {"a created", "b created", "a enabled", "b enabled"}},
      {false,
       "disabled",
       [](Object&, Object&, Object& b) { b.Destroy(); },
       {"a disabled", "b disabled", "b destroyed"}},
      {false,
       "disabled",
       [](Object& parent, Object&, Object&) { parent.Destroy(); },
       {"a disabled", "b disabled", "a destroyed", "b destroyed"}},
      {false,
       "disabled",
       [](Object&, Object&, Object& b) { b.SetParent(nullptr); },
       {"a disabled"}},
  };
  for (size_t i = 0; i < std::size(cases); ++i) {
    SCOPED_TRACE(i);
    const Case& each = cases[i];
    Object& parent = world.AddRoot("parent");
    // Starts in the opposite state, so that the call below is the change under test. With show
    // set, neither child has been created before it; otherwise both are enabled.
    parent.SetActive(!each.show);
    Witness& a = AddWitness("a", &parent);
    Witness& b = AddWitness("b", &parent);
    TakeJournal();
    a.in[each.step] = [&] { each.meddle(parent, a.Owner(), b.Owner()); };
    parent.SetActive(each.show);
    EXPECT_EQ(TakeJournal(), each.steps);
    // What was destroyed must not be visited any more.
    game.Run();
    game.Run();
    for (Object* root : world.Roots()) root->Destroy();
    game.Run();
  }
}

TEST_F(CoreTest, MovedObjectsMayEndInTheStepsThatThisBrings) {
  Object& hidden = world.AddRoot("hidden");
  hidden.SetActive(false);
  hidden.SetPosition({100, 0});
  Witness& moved = AddWitness("moved", &hidden);
  Vec2 place;
  // Leaving the hidden parent makes the object active, so this step runs inside SetParent. It must
  // already find the final place, and SetParent must cope with an object that is destroyed
  // meanwhile.
  moved.in["created"] = [&] {
    place = moved.Owner().Position();
    moved.Owner().Destroy();
  };
  moved.Owner().SetParent(nullptr, Object::Keep::kWorld);
  EXPECT_EQ(place, Vec2(100, 0));
  EXPECT_TRUE(moved.Owner().IsDestroyed());
}

TEST_F(CoreTest, DestroyingTheOwnerInsideItsOwnStepIsSafe) {
  // Five owners count here, and a second call for one of them would push the number past five: the
  // timer repeats, told listens twice and the routine calls again after a frame. The firework
  // isn't counted; the empty roots prove its end.
  int ran = 0;
  auto end = [&](Witness& witness) {
    ++ran;
    witness.Owner().Destroy();
  };
  Signal<> notice;
  Witness& timed = AddWitness("timed");
  timed.Repeat("step", 0, 0.01f, [&] { end(timed); });
  Witness& delayed = AddWitness("delayed");
  delayed.After(0, [&] { end(delayed); });
  Witness& moved = AddWitness("moved");
  MoveTo(moved.Owner(), {10, 10}, 0.01f).OnComplete([&] { end(moved); });
  Witness& told = AddWitness("told");
  notice.Listen(told, [&] { end(told); });
  notice.Listen(told, [&] { end(told); });
  Witness& waiting = AddWitness("waiting");
  // Gets what it needs as parameters, which the coroutine keeps, while captures would live only as
  // long as the lambda.
  auto routine = [](auto finish, Witness& witness) -> Routine {
    co_await NextFrame();
    finish(witness);
    co_await NextFrame();
    finish(witness);
  };
  waiting.Run(routine(end, waiting));
  notice.Raise();
  auto firework = world.Make("firework");
  firework->Add<Animator>().machine = "Test/Bang";
  firework->Add<Firework>();
  world.Place(std::move(firework));
  game.Run(0.3f);
  EXPECT_EQ(ran, 5);
  EXPECT_TRUE(world.Roots().empty());
}

TEST_F(CoreTest, FrameKeepsItsOrder) {
  Witness& witness = AddWitness("w");
  game.Run();
  TakeJournal();
  // With no delay a timer still waits for its place in the frame, after the updates, and so does
  // the tween of zero length below.
  witness.After(0, [] { journal.push_back("timer"); });
  witness.Run([](World&) -> Routine {
    co_await NextFrame();
    journal.push_back("routine");
    co_await EndOfFrame();
    journal.push_back("end of frame");
  }(world));
  MoveTo(witness.Owner(), {1, 1}, 0).OnComplete([] { journal.push_back("tween"); });
  world.Post([] { journal.push_back("posted"); });
  game.Run();
  EXPECT_THAT(TakeJournal(), ElementsAre("w update", "timer", "routine", "tween", "w late",
                                         "posted", "end of frame"));
}

TEST_F(CoreTest, TimersRepeatSurviveHidingAndEndWithTheirOwner) {
  Witness& owner = AddWitness("owner");
  std::vector<int> fired;
  game.frame = 0.1f;
  // Due at 0, 0.2 and 0.4 seconds, which makes three calls in half a second. Even the first one
  // waits for a frame.
  owner.Repeat("a", 0, 0.2f, [&] { fired.push_back(1); });
  EXPECT_THAT(fired, IsEmpty());
  game.Run(0.5f);
  EXPECT_EQ(fired.size(), 3u);
  // A second timer under the same name replaces the first, or ones would turn up among the twos.
  // It cancels itself inside its third call, and runs although its owner is hidden.
  owner.Repeat("a", 0.1f, 0.1f, [&] {
    fired.push_back(2);
    if (fired.size() == 3) owner.CancelRepeat("a");
  });
  fired.clear();
  owner.Owner().SetActive(false);
  game.Run(1);
  EXPECT_THAT(fired, ElementsAre(2, 2, 2));
  EXPECT_FALSE(owner.IsRepeating("a"));

  fired.clear();
  int cancelled = owner.After(0.1f, [&] { fired.push_back(3); });
  owner.After(0.2f, [&] { fired.push_back(4); });
  owner.CancelAfter(cancelled);
  game.Run(1);
  EXPECT_THAT(fired, ElementsAre(4));
  owner.After(0.1f, [&] { fired.push_back(5); });
  owner.Owner().Destroy();
  game.Run(1);
  EXPECT_THAT(fired, ElementsAre(4));
}

TEST_F(CoreTest, RoutinesStartAtOnceAndStopWhenHidden) {
  Witness& owner = AddWitness("owner");
  game.frame = 0.1f;
  std::vector<int> steps;
  auto routine = [](std::vector<int>& done) -> Routine {
    done.push_back(1);
    co_await Seconds(0.3f);
    done.push_back(2);
    co_await NextFrame();
    done.push_back(3);
    co_await NextFrame();
    done.push_back(4);
  };
  // Runs at once up to the first co_await, so 1 is there without a frame. Three frames of 0.1
  // seconds then end the wait of 0.3.
  owner.Run(routine(steps));
  EXPECT_THAT(steps, ElementsAre(1));
  game.Run(0.2f);
  EXPECT_THAT(steps, ElementsAre(1));
  game.Run(0.1f);
  EXPECT_THAT(steps, ElementsAre(1, 2));
  game.Run();
  EXPECT_THAT(steps, ElementsAre(1, 2, 3));
  // Unlike a timer, a routine ends for good when its object is hidden, even if that is shown again
  // before the next frame.
  owner.Owner().SetActive(false);
  owner.Owner().SetActive(true);
  game.Run(0.5f);
  EXPECT_THAT(steps, ElementsAre(1, 2, 3));
}

TEST_F(CoreTest, ScenesSwapInOrder) {
  for (std::string name : {"One", "Two"}) {
    // Takes a copy of the name, since the scene is built later, when the loop variable is gone.
    world.DefineScene(name, [this, name](World&) { AddWitness(name); });
  }
  world.activeSceneChanged.Listen(world, [&] { journal.push_back("changed"); });
  AddWitness("survivor").Owner().SurviveSceneLoads();
  AddWitness("old");
  world.Frame(0.1f);
  TakeJournal();
  auto load = world.LoadSceneInBackground("One");
  load->onDone = [] { journal.push_back("done"); };
  // Holds the first load back, and Two waits behind it, so a frame changes no scene yet.
  load->allowActivation = false;
  world.LoadScene("Two");
  world.Frame(0.1f);
  EXPECT_EQ(world.ActiveScene(), "");
  TakeJournal();
  load->allowActivation = true;
  world.Frame(0.1f);
  // The swap comes after the late steps of the old scene. One is built and thrown away within the
  // frame, so it gets no start, while Two does. Neither swap disables the survivor.
  EXPECT_THAT(
      TakeJournal(),
      ElementsAre("survivor update", "old update", "survivor late", "old late", "old disabled",
                  "old destroyed", "One created", "One enabled", "changed", "done", "One disabled",
                  "One destroyed", "Two created", "Two enabled", "changed", "Two start"));
  world.Frame(0.1f);
  EXPECT_THAT(TakeJournal(),
              ElementsAre("survivor update", "Two update", "survivor late", "Two late"));
  EXPECT_EQ(world.ActiveScene(), "Two");
}

TEST_F(CoreTest, ParentsMoveTheirChildrenByTheirAnchors) {
  Object& parent = world.AddRoot("parent");
  parent.SetSize({200, 100});
  Object& centred = parent.AddChild("centred");
  Object& top = parent.AddChild("top");
  top.SetAnchors({0.5f, 1});
  Object& stretched = parent.AddChild("stretched");
  stretched.SetAnchors({0, 0}, {1, 1});
  stretched.SetSizeDelta({-20, -10});
  parent.SetPivot({0.5f, 1});
  // With the pivot in the middle of the upper edge, the parent's centre lies half its height below
  // its origin: a height of 100 gives -50, and 160 later gives -80.
  EXPECT_EQ(centred.LocalPosition(), Vec2(0, -50));
  EXPECT_EQ(top.LocalPosition(), Vec2(0, 0));
  // A list that grows by 60 moves its centred rows by half of it.
  parent.SetSize({200, 160});
  EXPECT_EQ(centred.LocalPosition(), Vec2(0, -80));
  EXPECT_EQ(top.LocalPosition(), Vec2(0, 0));
  // Anchors at opposite corners make the size that of the parent plus the delta: 200 - 20 and 160
  // - 10.
  EXPECT_EQ(stretched.Size(), Vec2(180, 150));
}

TEST_F(CoreTest, ReparentingKeepsLocalOrWorldValues) {
  Object& parent = world.AddRoot("parent");
  parent.SetPosition({100, 50});
  parent.SetScale(2);
  parent.SetRotation(90);
  Object& local = world.AddRoot("local");
  local.SetPosition({10, 0});
  Object& kept = world.AddRoot("kept");
  kept.SetPosition({10, 0});
  local.SetParent(&parent);
  kept.SetParent(&parent, Object::Keep::kWorld);
  // The parent doubles 10, 0 to 20, 0 and turns it by 90 degrees to 0, 20, which added to 100, 50
  // gives 100, 70.
  EXPECT_NEAR((local.Position() - Vec2{100, 70}).Length(), 0, 1e-3);
  EXPECT_NEAR((kept.Position() - Vec2{10, 0}).Length(), 0, 1e-3);
  EXPECT_NEAR(kept.ToWorld().a, 1, 1e-5);
  EXPECT_NEAR(kept.Rotation(), -90, 1e-3);
  local.SetSiblingIndex(99);
  EXPECT_EQ(local.SiblingIndex(), 1);
  // An object can't hang below itself.
  parent.SetParent(&kept);
  EXPECT_EQ(parent.Parent(), nullptr);
}

TEST_F(CoreTest, ObjectsEndAfterAWhileAndWithAllTheirChildren) {
  Object& parent = world.AddRoot("parent");
  for (const char* name : {"a", "b", "c"}) parent.AddChild(name);
  parent.DestroyChildren();
  EXPECT_EQ(parent.ChildCount(), 0u);
  Ref<Object> kept = &parent;
  parent.DestroyAfter(0.5f);
  // The countdown goes on while the object is hidden: it outlives 0.3 seconds but not 0.6.
  parent.SetActive(false);
  world.Frame(0.3f);
  EXPECT_TRUE(kept);
  world.Frame(0.3f);
  EXPECT_FALSE(kept);
}

TEST(Core, QuittingRunsEveryDestroyedStepOnce) {
  // There is no fixture here, because the harness must end inside the test for its last steps to
  // be checked.
  journal.clear();
  {
    tests::Harness game;
    Object& root = game.world.AddRoot("root");
    Witness& first = root.AddChild("first").Add<Witness>();
    Object& second = root.AddChild("second");
    second.Add<Witness>();
    Witness& survivor = game.world.AddRoot("survivor").Add<Witness>();
    survivor.Owner().SurviveSceneLoads();
    // Moves second to the front while the children are being walked. A walk by index would then
    // meet first again at 1 and never reach second.
    first.in["destroyed"] = [&] { second.SetSiblingIndex(0); };
    survivor.in["destroyed"] = [&] { game.world.AddRoot("late").Add<Witness>(); };
    TakeJournal();
  }
  EXPECT_THAT(TakeJournal(),
              ElementsAre("first disabled", "second disabled", "first destroyed",
                          "second destroyed", "survivor disabled", "survivor destroyed",
                          "late created", "late enabled", "late disabled", "late destroyed"));
  EXPECT_EQ(World::Current(), nullptr);
}

TEST_F(CoreTest, FailuresAreReportedAndTheFrameGoesOn) {
  auto fail = [] { throw std::runtime_error("broken"); };
  Witness& bad = AddWitness("bad");
  AddWitness("good");
  bad.in["update"] = fail;
  bad.Run([](auto wrong) -> Routine {
    co_await NextFrame();
    wrong();
    co_await NextFrame();
    ADD_FAILURE() << "a routine that failed went on";
  }(fail));
  world.activeSceneChanged.Listen(world, fail);
  world.DefineScene("Next", [](World&) {});
  auto load = world.LoadSceneInBackground("Next");
  load->onDone = [] { journal.push_back("done"); };
  TakeJournal();
  game.Run();
  EXPECT_THAT(TakeJournal(), testing::IsSupersetOf({"good update", "good late", "done"}));
  game.Run();
  // Two frames have run, yet each failure is reported once.
  EXPECT_THAT(game.TakeErrors(),
              ElementsAre("Witness: broken", "routine: broken", "active scene: broken"));
}

}  // namespace
}  // namespace engine
