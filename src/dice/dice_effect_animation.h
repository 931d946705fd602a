#pragma once

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/tween.h"

namespace game {

using namespace engine;

// Lets the picture of a dice shine, burn away or fade. Its two parts are the body and all else. The
// events of an animation start it.
class DiceEffectAnimation : public Component {
 public:
  void DiceShineDissolve();
  void DiceShineAndFade();
  // As it was before.
  void ResetMatValues();

 private:
  // What is done to both parts; only the body shines.
  struct Look {
    float shineLocation = 0;  // of a ray of light that crosses it, from 0 to 1
    float fadeAmount = 0;     // how much has burnt away, from 0 to 1
    float fadeBurnGlow = 0;   // to 15
  };
  // Follows the ray of light.
  void ShineThen(const Tween& next);
  Tween To(float Look::*value, float to, float seconds);
  void Show();

  Ref<Image> MainBodyMat, OtherPartsMat;
  Look look_;
  Tween running_;

 public:
  static constexpr auto scene =
      Scene(Needs<&DiceEffectAnimation::MainBodyMat>, Needs<&DiceEffectAnimation::OtherPartsMat>,
            Tap<&DiceEffectAnimation::DiceShineDissolve>,
            Tap<&DiceEffectAnimation::DiceShineAndFade>, Tap<&DiceEffectAnimation::ResetMatValues>);
};

}  // namespace game
