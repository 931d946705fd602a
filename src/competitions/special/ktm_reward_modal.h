/*
 * Declares the modal for the reward track, in which a scroll view holds the levels, and labels and
 * objects around it show ammunition, countdown, pass and balance. It builds on SpecialEventModal,
 * so Open sets eventID before Initialize runs. The scene table at the end ties the private
 * references and the three tap handlers to the layout.
 */
#pragma once

#include "competitions/special/special_event.h"
#include "engine/label.h"
#include "foundation/dynamic_scroll_view.h"

namespace game {

struct EventDataSpecialEventReward;
struct EventDataSpecialEventRewardCall;

// The reward track: what each level is worth, for everybody and with the royal pass.
class KTMRewardModal : public SpecialEventModal {
 public:
  void OnClickActionBtn();
  void OnClickDisabledBtn();
  void OnClickRPPurchase();

  void OnCreated() override;
  void OnUpdate() override;

 protected:
  void Initialize(const std::any& extra) override;

 private:
  // Runs Initialize again with an empty std::any, so Initialize has to cope with an opener that
  // handed nothing over.
  void Restart() { Initialize({}); }
  void ShowAmmo();
  void ShowLevelUp();
  // Takes the payload type that a KTMRewardCard raises when a ready reward is tapped.
  void Claim(const EventDataSpecialEventRewardCall& call);
  void OnRewardAck(const EventDataSpecialEventReward* answer);
  void Fly(wire::GameCurrencyType type);
  void ShowBalance();

  Ref<Label> title, primaryAmmoCount, secondaryAmmoCount, activeLevel, timer;
  Ref<Object> rpPurchased, rpNormal, playBtnActive, playBtnInactive, spinner, levelUpgrade;
  Ref<Object> start, goldHUDPos, gemHUDPos, balance;
  Ref<Label> gold, gems;
  Ref<DynamicScrollView> scrollView;
  int hidingBalance_ = 0;

 public:
  // Every Ref above is listed here as needed, so a new one takes a new entry as well.
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&KTMRewardModal::title>, Needs<&KTMRewardModal::primaryAmmoCount>,
      Needs<&KTMRewardModal::secondaryAmmoCount>, Needs<&KTMRewardModal::activeLevel>,
      Needs<&KTMRewardModal::timer>, Needs<&KTMRewardModal::rpPurchased>,
      Needs<&KTMRewardModal::rpNormal>, Needs<&KTMRewardModal::playBtnActive>,
      Needs<&KTMRewardModal::playBtnInactive>, Needs<&KTMRewardModal::spinner>,
      Needs<&KTMRewardModal::levelUpgrade>, Needs<&KTMRewardModal::start>,
      Needs<&KTMRewardModal::goldHUDPos>, Needs<&KTMRewardModal::gemHUDPos>,
      Needs<&KTMRewardModal::balance>, Needs<&KTMRewardModal::gold>, Needs<&KTMRewardModal::gems>,
      Needs<&KTMRewardModal::scrollView>, Tap<&KTMRewardModal::OnClickActionBtn>,
      Tap<&KTMRewardModal::OnClickDisabledBtn>, Tap<&KTMRewardModal::OnClickRPPurchase>);
};

}  // namespace game
