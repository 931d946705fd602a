/*
 * Plays the celebration for a crafted dice. Initialize puts everything back to its hidden start,
 * fills in the rewards and the picture, then starts a timed sequence: first the craft effect, then
 * the dice with its rays and rewards, and finally the collect effect.
 */
#include "dice/received/craft_animation_modal.h"

#include "account/config_manager.h"
#include "account/moments.h"
#include "economy/chests/reward_card.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "wire/economy/dice_cards.h"

namespace game {
namespace {

const Components<CraftAnimationModal> components;

// Seconds between the dice's appearance and the collect effect.
constexpr float kSparkle = 5;

// Without a reward its row is gone.
void ShowReward(Label& label, int amount) {
  // Hides the label's parent, so whatever else stands in that row goes with it.
  label.Owner().Parent()->SetActive(amount > 0);
  label.SetText("+" + NumberFormatter::ToSimpleK(amount));
}

}  // namespace

void CraftAnimationModal::Initialize(const std::string& craftDiceId, int coinCnt, int gemCnt,
                                     int clubPts) {
  // Must come before StartAnimation, which counts on hidden objects and zero scales.
  Reset();
  ShowReward(*gemCount, gemCnt);
  ShowReward(*coinCount, coinCnt);
  ShowReward(*clubPoints, clubPts);
  if (clubPts > 0) clubPointsChanged();
  diceName->SetLocaleText(The<ConfigManager>().GetDiceCollectionInfo(craftDiceId).diceName);
  Sprite dice = DiceFace(craftDiceId);
  // A missing picture is reported, but the rewards and the animation still follow.
  if (!dice) FloatMessage("ERROR_GENERIC");
  craftDice->SetSprite(dice);
  StartAnimation();
  Raise("dice-notif-update");
}

void CraftAnimationModal::Reset() {
  for (auto* hidden : {rays.get(), collectBtn.get(), rewards.get(), &craftDice->Owner(),
                       &baseCircle->Owner(), &craftEffect->Owner(), &collectEffect->Owner()}) {
    // A tween still running from an earlier showing would go on changing the scale that is set
    // below.
    KillTweens(*hidden);
    hidden->SetActive(false);
  }
  rays->SetScale(1);
  // The ribbon is not hidden above; scale 0 keeps it out of sight until ShowDiceAndRays.
  for (auto* small : {ribbon.get(), &craftDice->Owner(), &baseCircle->Owner()}) small->SetScale(0);
}

void CraftAnimationModal::StartAnimation() {
  constexpr float kFirst = 0.2f, kSecond = 0.2f;
  PlaySound("cheer");
  Sequence show;
  // The steps capture this dialog, so the sequence is tied to it.
  show.SetOwner(*this);
  // The waits add up: the effect starts at 0.2 s, the dice at 0.4 s and the collect effect at 5.4
  // s.
  show.Wait(kFirst).Call([this] {
    craftEffect->Owner().SetActive(true);
    craftEffect->Play();
  });
  show.Wait(kSecond).Call([this] { ShowDiceAndRays(); });
  show.Wait(kSparkle).Call([this] {
    collectEffect->Owner().SetActive(true);
    collectEffect->Play();
  });
}

void CraftAnimationModal::ShowDiceAndRays() {
  for (auto* shown :
       {rays.get(), collectBtn.get(), rewards.get(), &craftDice->Owner(), &baseCircle->Owner()}) {
    // Activated at their starting scales, before the tweens below let them grow.
    shown->SetActive(true);
  }
  ScaleTo(baseCircle->Owner(), 1, 0.5f);
  ScaleTo(*rays, 1.5f, 0.2f);
  ScaleTo(craftDice->Owner(), 1, 0.2f);
  ScaleTo(*ribbon, 1, 0.5f);
}

}  // namespace game
