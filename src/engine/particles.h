#pragma once

#include <vector>

#include "engine/binding.h"
#include "engine/graphic.h"
#include "engine/sprite.h"

namespace engine {

// Throws small pictures about: confetti, sparks, coins. Harmless while hidden.
class Particles : public Graphic {
 public:
  // Settings.
  Sprite sprite;       // none is a small square
  float rate = 0;      // a second while it plays
  int burst = 30;      // at once when it starts
  float life = 1.5f;   // seconds
  float duration = 1;  // of one play; with `loop` it goes on until stopped
  bool loop = false;
  bool playOnEnable = true;
  float angle = 90, spread = 60;  // degrees around the direction, 90 is up
  float speed = 600, speedSpread = 200;
  Vec2 gravity{0, -900};
  float size = 24, sizeSpread = 10;
  float spin = 360;
  std::vector<Color> colors;

  Particles() { takesTouches = false; }
  void Play();
  // Lets those in the air fall.
  void Stop();

  void OnEnabled() override;
  void OnUpdate() override;
  void OnDisabled() override;
  void Draw(Painter& painter) override;

  struct Grain {
    Vec2 position, velocity;
    float age = 0, size = 0, rotation = 0, spin = 0;
    Color color;
  };

  static constexpr auto scene = Scene(
      Setting<&Particles::sprite>, Setting<&Particles::rate>, Setting<&Particles::burst>,
      Setting<&Particles::life>, Setting<&Particles::duration>, Setting<&Particles::loop>,
      Setting<&Particles::playOnEnable>, Setting<&Particles::angle>, Setting<&Particles::spread>,
      Setting<&Particles::speed>, Setting<&Particles::speedSpread>, Setting<&Particles::gravity>,
      Setting<&Particles::size>, Setting<&Particles::sizeSpread>, Setting<&Particles::spin>,
      Setting<&Particles::colors>, Tap<&Particles::Play>, Tap<&Particles::Stop>);

 private:
  void Emit(int count);

  std::vector<Grain> grains_;
  bool playing_ = false;
  float played_ = 0;
  float owed_ = 0;
};

}  // namespace engine
