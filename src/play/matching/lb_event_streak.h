#pragma once

#include <functional>
#include <vector>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "engine/particles.h"
#include "wire/types.h"

namespace wire {
enum class WinType : int32_t;
}

namespace game {

using namespace engine;

// One step of a streak: still to be earned, earned or lost, and its bonus.
class StreakStep : public Component {
 public:
  enum class Look { kInactive, kActive, kLost };
  void Show(Look look);

  Ref<Label> points;
  Ref<Image> trophy;
  Ref<Particles> particles;

 private:
  Ref<Object> inactive, active, lost;

 public:
  static constexpr auto scene =
      Scene(Needs<&StreakStep::points>, Needs<&StreakStep::trophy>, Needs<&StreakStep::particles>,
            Needs<&StreakStep::inactive>, Needs<&StreakStep::active>, Needs<&StreakStep::lost>);
};

// The wins in a row of a leaderboard event, and what the next one brings: three steps on a bar.
class LbEventStreak : public Component {
 public:
  static constexpr int kSteps = 3;

  void SetStreakPoints(const wire::List<int32_t>& streakPts, wire::WinType winType);
  void SetFilled(int streak, bool lost);
  // A broken streak. `playOn`: it can still be kept.
  void SetLost(int streak, bool playOn);
  // Adds the step just earned and flies its bonus to `end`; `done` runs when it is there.
  void Fill(int streak, int extraPoint, Object& end, std::function<void()> done);

 private:
  void Reset();

  Ref<Label> text;
  Ref<Image> fill;
  Ref<Object> shine;
  Ref<Label> extraPt;  // the bonus on its way
  std::vector<Ref<StreakStep>> steps;

 public:
  static constexpr auto scene =
      Scene(Needs<&LbEventStreak::text>, Needs<&LbEventStreak::fill>, Needs<&LbEventStreak::shine>,
            Needs<&LbEventStreak::extraPt>, Needs<&LbEventStreak::steps>);
};

// What a win is worth as step `streak` of a streak, and what it costs to keep one.
int StreakStepValue(const wire::List<int32_t>& values, int streak);

}  // namespace game
