#pragma once

#include <vector>

#include "competitions/special/ktm_cannon.h"
#include "competitions/special/special_event.h"
#include "engine/label.h"
#include "engine/template.h"

namespace game {

// One line of the summary after the last level.
struct EventPrize {
  wire::LevelReward reward;
  int64_t total = 0;  // of its kind on all tracks
};
// All that was won, beginning with the last level. Each kind comes once, and each dice.
std::vector<EventPrize> PrizesOf(const wire::SpecialEventData& event, bool hasPass);

// The cannon: shots at the villain collect points, and points open the rewards.
class KTMGameModal : public SpecialEventModal {
 public:
  void OnSelectPrimaryAmmo() { SelectAmmo(kPrimary); }
  void OnSelectSecondaryAmmo() { SelectAmmo(kSecondary); }
  void OnClickRoyalPass() { OpenScreen(SpecialEventPrefabType::KTMRPPurchase); }
  void OnClickInfoBtn() { OpenScreen(SpecialEventPrefabType::KTMRulesModal); }
  void OnClickReward() { OpenScreen(SpecialEventPrefabType::KTMRewardModal); }

  void OnCreated() override;
  void OnUpdate() override;

 protected:
  void Initialize(const std::any& extra) override;

 private:
  enum Ammo { kPrimary, kSecondary };

  void OpenScreen(SpecialEventPrefabType type);
  // --- News ---
  void Restart() { Initialize({}); }
  void OnAmmoUpdate();
  void Translate();
  // --- Ammunition ---
  int32_t& Count(Ammo ammo) const;
  bool IsOutOfAmmo() const { return Count(kPrimary) <= 0 && Count(kSecondary) <= 0; }
  void ShowAmmo();
  void Load(Ammo ammo);
  // Offers more where there is none left.
  void SelectAmmo(Ammo ammo);
  // After a shot: what the cannon waits for next.
  void UpdateAmmo();
  // --- Shots ---
  void OnFire(float angle);
  void Report(wire::Text id, int ammo, float angle);
  // --- Points ---
  void ShowScore(bool animate);
  void ShowLabels();
  void ShowRewardState();
  void FillSummary(const wire::SpecialEventData& event, bool hasPass);

  Ref<KTMCannon> cannon;
  Ref<Animator> gameAnimator, pointerAnimator, hitAnimator;
  Ref<Object> needle;
  Ref<Label> title, timer, primaryAmmoCount, secondaryAmmoCount, level, score, hitDamage, message;
  Ref<Image> scoreSlider;
  Ref<Object> primarySelected, secondarySelected, primaryAmmoCannon, secondaryAmmoCannon;
  Ref<Object> meterContainer, collectBtnContainer, summary, rewardsContent, rpContainer;
  Ref<Label> hint;  // how to shoot, until the first hit
  Template prize;
  Ammo selectedAmmo_ = kPrimary;
  int shots_ = 0;  // tells whether a newer one came

 public:
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&KTMGameModal::cannon>, Needs<&KTMGameModal::gameAnimator>,
      Needs<&KTMGameModal::pointerAnimator>, Needs<&KTMGameModal::hitAnimator>,
      Needs<&KTMGameModal::needle>, Needs<&KTMGameModal::title>, Needs<&KTMGameModal::timer>,
      Needs<&KTMGameModal::primaryAmmoCount>, Needs<&KTMGameModal::secondaryAmmoCount>,
      Needs<&KTMGameModal::level>, Needs<&KTMGameModal::score>, Needs<&KTMGameModal::hitDamage>,
      Needs<&KTMGameModal::message>, Needs<&KTMGameModal::scoreSlider>,
      Needs<&KTMGameModal::primarySelected>, Needs<&KTMGameModal::secondarySelected>,
      Needs<&KTMGameModal::primaryAmmoCannon>, Needs<&KTMGameModal::secondaryAmmoCannon>,
      Needs<&KTMGameModal::meterContainer>, Needs<&KTMGameModal::collectBtnContainer>,
      Needs<&KTMGameModal::summary>, Needs<&KTMGameModal::rewardsContent>,
      Needs<&KTMGameModal::rpContainer>, Optional<&KTMGameModal::hint>, Needs<&KTMGameModal::prize>,
      Tap<&KTMGameModal::OnSelectPrimaryAmmo>, Tap<&KTMGameModal::OnSelectSecondaryAmmo>,
      Tap<&KTMGameModal::OnClickRoyalPass>, Tap<&KTMGameModal::OnClickInfoBtn>,
      Tap<&KTMGameModal::OnClickReward>);
};

}  // namespace game
