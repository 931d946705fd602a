/*
 * Sends a swarm of icons from one object to another and reports each landing. Start caps the
 * number of icons and creates a counter that they share; Send builds one icon and its tween
 * sequence, timed by a row of kTimings. The sequences run on after Start has returned, and each
 * one's completion destroys its icon, lowers the counter and calls the listener.
 */
#include "foundation/widgets/currency_flight.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>

#include "engine/image.h"
#include "engine/tween.h"
#include "engine/world.h"
#include "foundation/audio_manager.h"

namespace game {
namespace {

// In seconds, but for the distances. An icon leaves its start `step` later than those before it.
struct Timing {
  int together;
  float step;
  float out;  // to its place around the start
  float rest, restStep;
  float flight;
  float near, far;  // how far around the start
};
// One row for each Way, in the order of the enum, as Send uses its value as the index. What a row
// leaves out is 0.
constexpr Timing kTimings[] = {
    {.together = 4, .step = 0.05f, .out = 0.7f, .flight = 1.2f, .near = 0, .far = 100},
    {.together = 1,
     .out = 0.2f,
     .rest = 0.3f,
     .restStep = 0.1f,
     .flight = 0.5f,
     .near = 60,
     .far = 60},
    {.together = 1, .step = 0.15f, .flight = 1}};

Object& NewIcon(const CurrencyFlight& flight, Object& layer) {
  Object& icon = layer.AddChild("currency");
  auto& image = icon.Add<Image>();
  image.SetSprite(CurrencySprite(flight.type));
  image.takesTouches = false;
  icon.SetSize({100, 100});
  icon.SetPosition(flight.from->Position());
  return icon;
}

void Send(const CurrencyFlight& flight, int index, Object& layer,
          const std::shared_ptr<int>& left) {
  const Timing& timing = kTimings[int(flight.way)];
  Object& icon = NewIcon(flight, layer);
  Vec2 start = icon.LocalPosition();
  // The icons share the full circle evenly: with 10 of them, each is 36 degrees on from the last.
  float angle = 2 * std::numbers::pi_v<float> * float(index) / float(flight.icons);
  float far = World::Current()->random.Float(timing.near, timing.far);
  Sequence way;
  // The integer division makes the groups: with four together, icons 0 to 3 do not wait and icons
  // 4 to 7 wait 0.05 seconds.
  way.Wait(timing.step * float(index / timing.together));
  if (timing.out > 0) {
    icon.SetScale(0);
    way.Append(MoveLocal(icon, start + Vec2{std::cos(angle), std::sin(angle)} * far, timing.out)
                   .SetEase(Ease::kInOutQuint));
    way.Join(ScaleTo(icon, flight.scale, timing.out).SetEase(Ease::kInOutQuint));
  } else {
    icon.SetScale(flight.scale);
  }
  // In a ring, icon 3 rests for 0.3 + 3 * 0.1 = 0.6 seconds.
  way.Wait(timing.rest + timing.restStep * float(index));
  // The target is worked out now, so a counter that moves later is not followed.
  way.Append(MoveLocal(icon, layer.ToLocal(flight.to->Position()), timing.flight)
                 .SetEase(Ease::kInOutQuint));
  bool clinks = flight.clinkEvery > 0 && index % flight.clinkEvery == 0;
  // Captures its own copy of the listener, because the flight passed in is gone before an icon
  // lands.
  way.OnComplete([icon = Ref<Object>(icon), landed = flight.landed, left, clinks] {
    icon->Destroy();
    if (clinks) PlaySound("coin_added");
    --*left;
    if (landed) landed(*left);
  });
}

}  // namespace

Sprite CurrencySprite(wire::GameCurrencyType type) {
  using Type = wire::GameCurrencyType;
  const char* name = type == Type::Gold         ? "coin"
                     : type == Type::Gem        ? "gem"
                     : type == Type::ClubPoints ? "club_points"
                                                : nullptr;
  return name ? FindSprite("Sprites/currency/" + std::string(name)) : Sprite();
}

void CurrencyFlight::Start() const {
  if (!from || !to || icons <= 0) return;
  Object& over = layer ? *layer : *from;
  // The copy carries the capped number, so that angles and countdown agree: of 50 icons asked for,
  // 30 leave and the first landing reports 29.
  CurrencyFlight flight = *this;
  flight.icons = std::min(icons, kMostIcons);
  auto left = std::make_shared<int>(flight.icons);
  for (int i = 0; i < flight.icons; ++i) Send(flight, i, over, left);
}

}  // namespace game
