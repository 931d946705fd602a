/*
 * Draws a streak as a row of steps with a fill bar, either at rest or with the newest step
 * animated. A step shows one of three looks, inactive, active or lost, and Reset puts them all
 * back to inactive before SetFilled lights those reached. Fill begins from the state one step
 * earlier and lights the new step within a sequence that this component owns.
 */
#include "competitions/lb_event_streak.h"

#include <algorithm>
#include <string>

#include "engine/component_type.h"
#include "engine/tween.h"
#include "wire/table/game_enums.h"

namespace game {
namespace {

const Components<LbEventStreak> components;

// The first step stands where the bar begins.
float FilledShare(int steps) {
  // Steps 0 and 1 both give 0 and kSteps gives 1, because the bar spans the kSteps - 1 gaps
  // between the steps.
  return float(std::clamp(steps, 1, LbEventStreak::kSteps) - 1) / (LbEventStreak::kSteps - 1);
}

}  // namespace

int StreakStepValue(const wire::List<int32_t>& values, int streak) {
  // A streak beyond kSteps keeps the value of the last step. Zero, a negative streak or a list
  // that is too short gives 0.
  int step = std::min(streak, LbEventStreak::kSteps);
  return step >= 1 && size_t(step) <= values.size() ? values[step - 1] : 0;
}

void LbEventStreak::SetStreakPoints(const wire::List<int32_t>& streakPts, wire::WinType winType) {
  for (int step = 0; step < kSteps; ++step) {
    points[step]->SetText("+" + std::to_string(StreakStepValue(streakPts, step + 1)));
    trophies[step]->SetSprite(winType == wire::WinType::Kill ? "Sprites/competitions/kind_kill"
                                                             : "Sprites/competitions/kind_win");
  }
}

void LbEventStreak::Reset() {
  shine->SetActive(false);
  extraPt->Owner().SetActive(false);
  text->SetTag("EARN_BONUS_POINT");
  fill->SetFillAmount(0);
  for (int step = 0; step < kSteps; ++step) {
    inactiveStreak[step]->Owner().SetActive(true);
    activeStreak[step]->Owner().SetActive(false);
    lostStreak[step]->Owner().SetActive(false);
  }
}

void LbEventStreak::Light(int step, bool lost) {
  inactiveStreak[step]->Owner().SetActive(false);
  (lost ? lostStreak : activeStreak)[step]->Owner().SetActive(true);
}

void LbEventStreak::SetFilled(int streak, bool lost) {
  Reset();
  int steps = std::clamp(streak, 0, kSteps);
  fill->SetFillAmount(FilledShare(steps));
  fill->SetGrey(lost);
  for (int step = 0; step < steps; ++step) Light(step, lost);
}

void LbEventStreak::SetLost(int streak, bool playOn) {
  SetFilled(streak, true);
  // Has to follow SetFilled, whose Reset turns the shine off and puts the usual text back.
  shine->SetActive(true);
  if (playOn) text->SetTag("PLAY_ON_BONUS");
}

void LbEventStreak::Fill(int streak, int extraPoint, Object& end, std::function<void()> done) {
  int earned = std::clamp(streak, 1, kSteps) - 1;
  // Streak 3 starts with two steps lit, and the third, at index earned = 2, lights up later in the
  // sequence.
  SetFilled(std::max(streak, 0) - 1, false);
  extraPt->SetText("+" + std::to_string(extraPoint));
  Sequence way;
  way.SetOwner(*this);
  if (streak == 2 || streak == 3) way.Append(FillTo(*fill, FilledShare(streak), 1));
  way.Wait(1);
  // The target is kept as a Ref and tested when this step runs, at least a second after the call.
  way.Call([this, earned, target = Ref<Object>(end)] {
    Light(earned, false);
    particles[earned]->Play();
    Object& label = extraPt->Owner();
    label.SetPosition(inactiveStreak[earned]->Owner().Position());
    label.SetActive(true);
    if (target) MoveTo(label, target->Position(), 1);
  });
  way.Wait(2);
  way.Call([this, done = std::move(done)] {
    extraPt->Owner().SetActive(false);
    if (done) done();
  });
}

}  // namespace game
