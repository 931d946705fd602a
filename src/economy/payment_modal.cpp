/*
 * Fills the window after a purchase and holds the action that waits for its end. Closing, hiding
 * and destruction may follow one another, so each path goes through RunOnce.
 */
#include "economy/payment_modal.h"

#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/modal_manager.h"

namespace game {
namespace {

const Components<PaymentModal> components;

}  // namespace

void PaymentModal::Initialize(const std::string& itemStr, wire::GameCurrencyType type,
                              int64_t count, ButtonAction action) {
  // Another purchase has come before "Okay".
  RunOnce(okBtnAction_);
  // The waiting action has to run before this point, since the new one replaces it below.
  itemBought->SetText(itemStr);
  paymentCard->Initialize(type, count);
  PlaySound("card_found");
  okBtnAction_ = std::move(action);
  heading->SetTag("PURCH_SUCCESSFUL");
}

void PaymentModal::OnOkay() { CloseModal(); }

void PaymentModal::Hide() {
  RunOnce(okBtnAction_);
  BaseModal::Hide();
}

void PaymentModal::OnDestroyed() { RunOnce(okBtnAction_); }

// With another modal on top, the button is not meant for this one.
void PaymentModal::OnBackBtn(const EventData*) {
  if (The<ModalManager>().IsTopModal(*this)) OnOkay();
}

}  // namespace game
