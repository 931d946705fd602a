/*
 * Grains are thrown by Emit, either at once from Play or as a steady flow from OnUpdate, which
 * also moves and ages them and drops the old ones before Draw passes the rest to the painter. The
 * flag playing_ governs only the making of new grains: after Stop those in the air finish their
 * flight, while OnDisabled removes them.
 */
#include "engine/particles.h"

#include <algorithm>
#include <cmath>

#include "engine/painter.h"
#include "engine/world.h"

namespace engine {
namespace {

const Components<Particles> components;

constexpr float kRadians = 0.017453292519943295f;
// Layouts come from the network too.
constexpr size_t kMostGrains = 5'000;

}  // namespace

void Particles::OnEnabled() {
  if (playOnEnable) Play();
}

void Particles::OnDisabled() {
  playing_ = false;
  grains_.clear();
}

void Particles::Play() {
  if (!IsRunning()) return;
  playing_ = true;
  played_ = owed_ = 0;
  Emit(burst);
}

void Particles::Stop() { playing_ = false; }

void Particles::Emit(int count) {
  Random& random = World::Current()->random;
  for (int i = 0; i < count && grains_.size() < kMostGrains; ++i) {
    float direction = (angle + random.Float(-spread, spread)) * kRadians;
    float fast = speed + random.Float(-speedSpread, speedSpread);
    Grain grain;
    grain.velocity = Vec2{std::cos(direction), std::sin(direction)} * fast;
    grain.size = size + random.Float(-sizeSpread, sizeSpread);
    grain.rotation = random.Float(0, 360);
    grain.spin = random.Float(-spin, spin);
    grain.color = GetColor();
    if (!colors.empty()) grain.color = colors[size_t(random.Int(0, int(colors.size())))];
    grains_.push_back(grain);
  }
}

void Particles::OnUpdate() {
  if (!playing_ && grains_.empty()) return;
  float seconds = World::Current()->Delta();
  if (playing_) {
    played_ += seconds;
    // Fractions of a grain carry over to later frames: at a rate of 30 and 0.016 seconds a frame,
    // 0.48 is owed, then 0.96, then 1.44, which emits one and keeps 0.44. The clamp also makes a
    // negative rate emit nothing.
    owed_ = std::clamp(owed_ + rate * seconds, 0.f, static_cast<float>(kMostGrains));
    int due = static_cast<int>(owed_);
    owed_ -= static_cast<float>(due);
    Emit(due);
    if (!loop && played_ >= duration) playing_ = false;
  }
  for (Grain& grain : grains_) {
    grain.age += seconds;
    grain.velocity += gravity * seconds;
    grain.position += grain.velocity * seconds;
    grain.rotation += grain.spin * seconds;
  }
  std::erase_if(grains_, [this](const Grain& grain) { return grain.age >= life; });
  // Also reached in the frame that removes the last grain, before the early return above takes
  // over.
  Owner().RequestDraw();
}

void Particles::Draw(Painter& painter) {
  if (grains_.empty()) return;
  for (const Grain& grain : grains_) {
    // They fade during the last third of their life.
    float alpha = std::min(1.0f, 3 * (1 - grain.age / life));
    painter.DrawGrain(sprite, grain.position, grain.size, grain.rotation,
                      grain.color.WithAlpha(grain.color.a * alpha));
  }
}

}  // namespace engine
