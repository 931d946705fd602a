/*
 * Sends copies of a template from one object to another, one after the other, then calls back.
 * StartSwapAnimation packs what a flight needs and gives the coroutine to the
 * MainThreadDispatcher, which runs it independently of this component.
 */
#include "foundation/widgets/animate_copies.h"

#include "engine/component_type.h"
#include "engine/world.h"
#include "foundation/main_thread_dispatcher.h"
#include "foundation/widgets/bezier_animation.h"

namespace game {
namespace {

const Components<AnimateCopies> components;

constexpr float kBetweenCopies = 0.2f;
constexpr float kFlight = 1;

struct Flight {
  Ref<Object> start, target;
  Template source;
  std::string parentName;
};

void SendCopy(const Flight& flight) {
  Object* parent = World::Current()->FindByName(flight.parentName);
  // Checked anew for each copy, since these objects may vanish between two of them.
  if (!parent || !flight.start || !flight.target) return;
  Object& copy = Instantiate(flight.source);
  copy.SetPosition({});
  copy.SetParent(parent, Object::Keep::kWorld);
  copy.SetScale(1);
  auto* animation = copy.Get<BezierAnimation>();
  // A template without the animation shows nothing, but the sequence still takes its full time and
  // calls back.
  if (!animation) return copy.Destroy();
  animation->p0 = animation->p1 = flight.start;
  animation->p2 = animation->target = flight.target;
  animation->DoAnim(true);
}

Routine SendCopies(Ref<AnimateCopies> sender, Flight flight, int count,
                   std::function<void()> callback) {
  for (int i = 0; i < count; ++i) {
    SendCopy(flight);
    // The wait follows the last copy too: 5 copies take 5 * 0.2 + 1 = 2 seconds until the
    // callback.
    co_await Seconds(kBetweenCopies);
  }
  co_await Seconds(kFlight);
  // The copies fly even if the sender is gone, but then nobody is called back.
  if (sender && callback) callback();
}

}  // namespace

void AnimateCopies::StartSwapAnimation(Object& startPoint, Object& targetPoint, int count,
                                       const Template& source, std::string parentName,
                                       std::function<void()> callback) {
  copyCount = count;
  template_ = source;
  // Goes on when this is hidden.
  Flight flight{startPoint, targetPoint, template_, std::move(parentName)};
  The<MainThreadDispatcher>().Enqueue(
      SendCopies(this, std::move(flight), copyCount, std::move(callback)));
}

}  // namespace game
