#pragma once

#include <cstdint>
#include <string>

#include "economy/chest_card.h"
#include "engine/label.h"
#include "foundation/base_modal.h"
#include "foundation/button_action.h"

namespace game {

// Shows what the player has just bought. Its action runs once, however it goes: at "Okay", or when
// the next purchase, the start of a game or another scene takes its place.
class PaymentModal : public BaseModal {
 public:
  void Initialize(const std::string& itemStr, wire::GameCurrencyType type, int64_t count,
                  ButtonAction action);
  void OnOkay();
  void Hide() override;
  void OnDestroyed() override;
  // Means OK.
  void OnBackBtn(const EventData* data) override;

 private:
  Ref<ChestCard> paymentCard;
  Ref<Label> itemBought;
  Ref<Label> heading;
  ButtonAction okBtnAction_;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&PaymentModal::paymentCard>, Needs<&PaymentModal::itemBought>,
            Needs<&PaymentModal::heading>, Tap<&PaymentModal::OnOkay>);
};

}  // namespace game
