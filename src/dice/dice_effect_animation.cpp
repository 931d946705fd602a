/*
 * Runs the effects on a dice picture as tweens over one small set of numbers, look_. Each step of
 * such a tween writes a number and calls Show, which lays a newly lit copy over each part, or
 * takes it off when nothing is left to show. A ray crosses the body first, then both parts burn
 * away or fade. The numbers keep their last values, so ResetMatValues has to run before an effect
 * can start from the plain picture again.
 */
#include "dice/dice_effect_animation.h"

#include <algorithm>
#include <cmath>

#include "engine/component_type.h"
#include "engine/picture.h"

namespace game {
namespace {

const Components<DiceEffectAnimation> components;

constexpr float kMostGlow = 15;

// Uneven, but smooth: the places with small numbers burn first.
float Grain(float x, float y) {
  // The two outer sines add up to between -2 and 2, which the next line brings to between 0 and 1.
  float wave = std::sin(x * 31 + std::sin(y * 23) * 2) + std::sin(y * 37 + std::sin(x * 29) * 2);
  return (wave + 2) / 4;
}

// Another picture with light on it, and holes in it.
class LitPicture : public Picture {
 public:
  LitPicture(Sprite source, float ray, float burnt, float glow)
      : Picture(source.Size(), {}), source_(source), ray_(ray), burnt_(burnt), glow_(glow) {}

 protected:
  std::shared_ptr<Bitmap> Make(int width, int height) const override {
    auto from = source_.Get()->At({.width = width, .height = height});
    if (!from) return nullptr;
    auto made = std::make_shared<Bitmap>(width, height);
    for (int y = 0; y < height; ++y) {
      for (int x = 0; x < width; ++x) {
        uint32_t pixel = from->Row(y)[x];
        if (pixel) made->Row(y)[x] = Light(pixel, float(x) / width, float(y) / height);
      }
    }
    return made;
  }

 private:
  uint32_t Light(uint32_t pixel, float x, float y) const {
    // The ray comes from outside and leaves on the other side.
    constexpr float kRay = 0.16f, kRim = 0.35f;
    // The middle of the ray goes from -0.16 at ray_ 0 to 1.16 at ray_ 1, so at both ends it lies
    // just outside the picture and adds no light.
    float distance = std::abs((x + y) / 2 - (ray_ * (1 + 2 * kRay) - kRay));
    float light = std::max(0.f, 1 - distance / kRay) * 0.8f + glow_ * 0.25f;
    float left = 1, heat = 0;
    if (burnt_ > 0) {
      // A place chars once burnt_ is within about 0.26 of its grain, and is gone when they meet:
      // with burnt_ at 0.5, grain 0.8 is still whole and grain 0.5 is a hole.
      left = std::clamp((Grain(x, y) * (1 + kRim) - burnt_ * (1 + kRim)) / kRim, 0.f, 1.f);
      heat = 1 - left;
      left *= 1 - burnt_;
    }
    float alpha = float(pixel >> 24);
    auto lit = [&](int shift, float fire) {
      float channel = float(pixel >> shift & 255);
      // Channels are already multiplied by alpha, so alpha is the brightest one can get. Ray and
      // glow can add up to 1.05, hence the cap.
      channel += (alpha - channel) * std::min(light, 1.f);
      channel += (alpha * fire - channel) * heat;
      return uint32_t(channel * left) << shift;
    };
    return uint32_t(alpha * left) << 24 | lit(16, 1) | lit(8, 0.85f) | lit(0, 0.5f);
  }

  Sprite source_;
  float ray_, burnt_, glow_;
};

}  // namespace

void DiceEffectAnimation::DiceShineDissolve() {
  constexpr float kBurn = 1.5f;
  Sequence burning;
  burning.Append(To(&Look::fadeBurnGlow, kMostGlow, kBurn)).Join(To(&Look::fadeAmount, 1, kBurn));
  ShineThen(burning);
}

void DiceEffectAnimation::DiceShineAndFade() {
  Sequence fading;
  fading.Append(To(&Look::fadeBurnGlow, kMostGlow, 1.5f));
  for (Image* part : {MainBodyMat.get(), OtherPartsMat.get()}) fading.Join(Fade(*part, 0, 1));
  ShineThen(fading);
}

void DiceEffectAnimation::ResetMatValues() {
  // A tween still running would write its old values back into look_.
  running_.Kill();
  look_ = {};
  Show();
  for (Image* part : {MainBodyMat.get(), OtherPartsMat.get()}) Fade(*part, 1, 0.1f);
}

void DiceEffectAnimation::ShineThen(const Tween& next) {
  running_.Kill();
  running_ = Sequence().Append(To(&Look::shineLocation, 1, 1.3f)).Append(next);
}

Tween DiceEffectAnimation::To(float Look::*value, float to, float seconds) {
  auto write = [this, value](float reached) {
    look_.*value = reached;
    Show();
  };
  return Change(
      *this, [this, value] { return look_.*value; }, write, to, seconds);
}

void DiceEffectAnimation::Show() {
  float glow = look_.fadeBurnGlow / kMostGlow;
  auto light = [&](Image& part, float ray) {
    bool isPlain = ray == 0 && look_.fadeAmount == 0 && glow == 0;
    part.SetOverrideSprite(isPlain ? Sprite()
                                   : Sprite(std::make_shared<LitPicture>(part.GetSprite(), ray,
                                                                         look_.fadeAmount, glow)));
  };
  light(*MainBodyMat, look_.shineLocation);
  light(*OtherPartsMat, 0);
}

}  // namespace game
