/*
 * Draws a streak as a bar with three steps, each with its own bonus. The calls that show a state
 * first go through Reset, so nothing of an earlier result stays lit. Fill shows the streak as it
 * was one win ago, then plays the last step as a timed sequence and reports back at its end.
 */
#include "play/matching/lb_event_streak.h"

#include <algorithm>
#include <string>

#include "engine/component_type.h"
#include "engine/tween.h"
#include "wire/table/game_enums.h"

namespace game {
namespace {

const Components<LbEventStreak, StreakStep> components;

// The first step stands where the bar begins.
float FilledShare(int steps) {
  // With three steps, a streak of 0 or 1 gives 0, 2 gives 0.5, and 3 or more gives 1.
  return float(std::clamp(steps, 1, LbEventStreak::kSteps) - 1) / (LbEventStreak::kSteps - 1);
}

}  // namespace

int StreakStepValue(const wire::List<int32_t>& values, int streak) {
  // Beyond the last step the streak keeps the last value: of 5, 10, 20 a streak of 4 is worth 20.
  // A streak of 0 or a list that is too short gives 0.
  int step = std::min(streak, LbEventStreak::kSteps);
  return step >= 1 && size_t(step) <= values.size() ? values[step - 1] : 0;
}

void StreakStep::Show(Look look) {
  inactive->SetActive(look == Look::kInactive);
  active->SetActive(look == Look::kActive);
  lost->SetActive(look == Look::kLost);
}

void LbEventStreak::SetStreakPoints(const wire::List<int32_t>& streakPts, wire::WinType winType) {
  for (int step = 0; step < kSteps; ++step) {
    steps[step]->points->SetText("+ " + std::to_string(StreakStepValue(streakPts, step + 1)));
    steps[step]->trophy->SetSprite(winType == wire::WinType::Kill
                                       ? "Sprites/competitions/kind_kill"
                                       : "Sprites/competitions/kind_win");
  }
}

void LbEventStreak::Reset() {
  shine->SetActive(false);
  extraPt->Owner().SetActive(false);
  text->SetTag("EARN_BONUS_POINT");
  fill->SetFillAmount(0);
  for (auto& step : steps) step->Show(StreakStep::Look::kInactive);
}

void LbEventStreak::SetFilled(int streak, bool lost) {
  Reset();
  int filled = std::clamp(streak, 0, kSteps);
  fill->SetFillAmount(FilledShare(filled));
  fill->SetGrey(lost);
  for (int step = 0; step < filled; ++step) {
    steps[step]->Show(lost ? StreakStep::Look::kLost : StreakStep::Look::kActive);
  }
}

void LbEventStreak::SetLost(int streak, bool playOn) {
  SetFilled(streak, true);
  shine->SetActive(true);
  if (playOn) text->SetTag("PLAY_ON_BONUS");
}

void LbEventStreak::Fill(int streak, int extraPoint, Object& end, std::function<void()> done) {
  // An index, not a count: a streak of 2 lights steps[1], and one of 5 plays steps[2] again.
  int earned = std::clamp(streak, 1, kSteps) - 1;
  // For a streak of 0 this passes -1, which SetFilled clamps to an empty bar.
  SetFilled(std::max(streak, 0) - 1, false);
  extraPt->SetText("+" + std::to_string(extraPoint));
  Sequence way;
  way.SetOwner(*this);
  // A longer streak has nothing to light any more.
  if (streak >= 1 && streak <= kSteps) {
    // The first step stands at share 0, so a streak of 1 has no stretch of bar to fill.
    if (streak > 1) way.Append(FillTo(*fill, FilledShare(streak), 1));
    way.Wait(1);
  }
  way.Call([this, earned, target = Ref<Object>(end)] {
    steps[earned]->Show(StreakStep::Look::kActive);
    steps[earned]->particles->Play();
    Object& label = extraPt->Owner();
    label.SetPosition(steps[earned]->Owner().Position());
    label.SetActive(true);
    // The flight takes one of the two seconds waited below, so the label has arrived before it is
    // hidden and `done` runs. The target is checked because it is reached only after a delay.
    if (target) MoveTo(label, target->Position(), 1);
  });
  way.Wait(2);
  way.Call([this, done = std::move(done)] {
    extraPt->Owner().SetActive(false);
    if (done) done();
  });
}

}  // namespace game
