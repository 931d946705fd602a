#pragma once

#include <string>

#include "engine/label.h"
#include "foundation/base_modal.h"
#include "foundation/button_action.h"
#include "social/set_badge.h"

namespace game {

// Shows the club pack that the player has just bought. Its action runs once: at "Okay", or when the
// next purchase or another scene takes its place.
class ClubOfferPaymentModal : public BaseModal {
 public:
  void Initialize(const std::string& userGems, const std::string& pkgId, ButtonAction action);
  void OnOkay();
  void OnDestroyed() override { RunOnce(okBtnAction_); }
  // Means OK.
  void OnBackBtn(const EventData* data) override;

 private:
  Ref<SetBadge> badge;
  Ref<Label> gems, clubGems, people;
  ButtonAction okBtnAction_;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ClubOfferPaymentModal::badge>,
            Needs<&ClubOfferPaymentModal::gems>, Needs<&ClubOfferPaymentModal::clubGems>,
            Needs<&ClubOfferPaymentModal::people>, Tap<&ClubOfferPaymentModal::OnOkay>);
};

}  // namespace game
