/*
 * Checks the bus for named events and the life of singleton managers. Raise reaches the Ear
 * components, which all append to one static string, so the order across listeners can be compared
 * as a single text. The singleton test then takes one manager through a scene change, its
 * destruction and the end of the game.
 */
#include <functional>
#include <utility>

#include "foundation/event_manager.h"
#include "foundation/singleton_steps.h"
#include "tests/support/harness.h"

namespace game {
namespace {

// Notes what it hears, under its object's name.
class Ear : public Component {
 public:
  void Hear(const EventData* data) {
    auto* number = PayloadOf<EventDataInt>(data);
    heard += Owner().name + (number ? std::to_string(number->value) : "-") + " ";
    // Emptied before it is called, so the step happens once even if it throws.
    if (auto step = std::exchange(meanwhile, nullptr)) step();
  }
  std::function<void()> meanwhile;
  static inline std::string heard;
};

class EventBus : public testing::Test {
 protected:
  Ear& Listener(const std::string& name) {
    Ear& ear = game.world.AddRoot(name).Add<Ear>();
    Listen("coins", &ear, &Ear::Hear);
    return ear;
  }
  // What is heard, in its order.
  template <class... Value>
  std::string Hear(const Value&... value) {
    Ear::heard.clear();
    Raise("coins", value...);
    return Ear::heard;
  }

  tests::Harness game;
};

TEST_F(EventBus, TellsEveryListenerInOrder) {
  EXPECT_EQ(Hear(1), "");
  Ear& a = Listener("a");
  Listener("b");
  // The same method registered twice is told twice, each time at its own place in the order.
  Listen("coins", &a, &Ear::Hear);
  EXPECT_EQ(Hear(0), "a0 b0 a0 ");
  EXPECT_EQ(Hear(), "a- b- a- ");
  EXPECT_EQ(Hear("text"), "a- b- a- ");

  EventManager::Instance()->Reload();
  // One call ends both registrations of a, while b has outlived the Reload.
  StopListening("coins", &a, &Ear::Hear);
  EXPECT_EQ(Hear(2), "b2 ");
}

TEST_F(EventBus, BearsChangesWhileItTells) {
  Ear& a = Listener("a");
  Ear& b = Listener("b");
  Ear& c = Listener("c");
  Listener("d");
  a.meanwhile = [&] {
    StopListening("coins", &b, &Ear::Hear);
    c.Owner().Destroy();
    Listener("e");
    throw std::runtime_error("a fails");
  };
  // In the running round b and c are already left out, e has to wait for the next one, and the
  // exception does not keep d from hearing.
  EXPECT_EQ(Hear(1), "a1 d1 ");
  EXPECT_EQ(game.TakeErrors().size(), 1u);
  EXPECT_EQ(Hear(2), "a2 d2 e2 ");
}

class Counter : public Singleton<Counter> {};
class Latecomer : public Singleton<Latecomer> {};

}  // namespace

// Stands outside the unnamed namespace because an explicit instantiation needs a namespace that
// encloses its template.
template class Singleton<Counter>;
template class Singleton<Latecomer>;

namespace {

// Asks for a manager when the game is over.
class Asker : public Component {
 public:
  void OnDestroyed() override { foundOne = Latecomer::Instance() != nullptr; }
  // Starts as true, so the test also fails if OnDestroyed never runs.
  static inline bool foundOne = true;
};

TEST(Singleton, ExistsOnceUntilTheGameQuits) {
  {
    tests::Harness game;
    Counter* counter = Counter::Instance();
    EXPECT_EQ(counter->Owner().name, "Counter");
    game.world.DefineScene("Next", [](World& world) { world.AddRoot("second").Add<Counter>(); });
    game.LoadScene("Next");
    EXPECT_EQ(Counter::Instance(), counter);
    // The later copy gives way together with its whole object.
    EXPECT_EQ(game.world.FindByName("second"), nullptr);

    counter->Owner().Destroy();
    // Once destroyed, the manager is not made again in the same game.
    EXPECT_EQ(Counter::Instance(), nullptr);
    game.world.AddRoot("asker").Add<Asker>();
  }
  EXPECT_FALSE(Asker::foundOne);
  tests::Harness next;
  EXPECT_NE(Counter::Instance(), nullptr);
}

}  // namespace
}  // namespace game
