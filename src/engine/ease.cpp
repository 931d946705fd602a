/*
 * Computes eases from ten basic curves, each written in its "in" form. Apply picks the curve by
 * the ease's place in the enumeration and mirrors it for the "out" and "in-out" forms, so a new
 * curve needs one function and three neighbouring enumerators.
 */
#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/tween.h"

namespace engine {
namespace {

using Curve = float (*)(float);

constexpr float kPi = std::numbers::pi_v<float>;
// How far a back ease swings past its end.
constexpr float kOvershoot = 1.70158f;

float Sine(float t) { return 1 - std::cos(t * kPi / 2); }
float Quad(float t) { return t * t; }
float Cubic(float t) { return t * t * t; }
float Quart(float t) { return t * t * t * t; }
float Quint(float t) { return t * t * t * t * t; }
float Expo(float t) { return std::pow(2.0f, 10 * (t - 1)); }
float Circ(float t) { return 1 - std::sqrt(1 - t * t); }
// Dips below zero first: at 0.5 it gives about -0.088.
float Back(float t) { return t * t * ((kOvershoot + 1) * t - kOvershoot); }
float Elastic(float t) {
  return -std::pow(2.0f, 10 * (t - 1)) * std::sin((t - 1.075f) * 2 * kPi / 0.3f);
}
float Bounce(float t) {
  // Four hops of falling width: where each has its middle, and how high it lifts.
  struct Hop {
    float end, middle, lift;
  };
  constexpr Hop kHops[] = {{1 / 2.75f, 0, 0},
                           {2 / 2.75f, 1.5f / 2.75f, 0.75f},
                           {2.5f / 2.75f, 2.25f / 2.75f, 0.9375f},
                           {1, 2.625f / 2.75f, 0.984375f}};
  // The hops are laid out for the end of the movement, so time is counted backwards. At t = 0.5
  // the second hop applies: 7.5625 * 0.0455² + 0.75 is about 0.766, which leaves 0.234.
  float left = 1 - t;
  for (const Hop& hop : kHops) {
    if (left < hop.end) return 1 - (7.5625f * (left - hop.middle) * (left - hop.middle) + hop.lift);
  }
  return 0;
}

// Has to follow the order of the enumeration's groups of three, since Apply finds a curve by
// division.
constexpr Curve kCurves[] = {Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Elastic, Back, Bounce};

// In the order of the enumeration.
constexpr std::string_view kEases[] = {
    "linear",       "inSine",  "outSine",  "inOutSine",  "inQuad",    "outQuad",
    "inOutQuad",    "inCubic", "outCubic", "inOutCubic", "inQuart",   "outQuart",
    "inOutQuart",   "inQuint", "outQuint", "inOutQuint", "inExpo",    "outExpo",
    "inOutExpo",    "inCirc",  "outCirc",  "inOutCirc",  "inElastic", "outElastic",
    "inOutElastic", "inBack",  "outBack",  "inOutBack",  "inBounce",  "outBounce",
    "inOutBounce",  "flash"};

}  // namespace

// Each curve stands three times in the enumeration: in, out, and in-out.
float Apply(Ease ease, float progress) {
  // The ends are set exactly, because some curves miss them: Expo gives 2^-10 at 0, not 0.
  if (progress <= 0) return 0;
  if (progress >= 1) return 1;
  if (ease == Ease::kLinear || ease == Ease::kFlash) return progress;
  // By the order of the names, outBack has place 25: 25 / 3 = 8 picks Back, and 25 % 3 = 1 picks
  // "out".
  int place = static_cast<int>(ease) - static_cast<int>(Ease::kInSine);
  Curve curve = kCurves[place / 3];
  switch (place % 3) {
    case 0:
      return curve(progress);
    case 1:
      return 1 - curve(1 - progress);
    default:
      // Each half runs the curve at double speed and half height. For Quad, 0.25 gives 0.125 and
      // 0.75 gives 0.875.
      return progress < 0.5f ? curve(2 * progress) / 2 : 1 - curve(2 - 2 * progress) / 2;
  }
}

bool ReadValue(std::string_view text, Ease& ease) {
  auto found = std::ranges::find(kEases, text);
  if (found == std::end(kEases)) return false;
  ease = static_cast<Ease>(found - kEases);
  return true;
}

}  // namespace engine
