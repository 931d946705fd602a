/*
 * Shows what a bought club pack gives to the player and to the club, then runs the caller's action
 * once the player confirms. The back button takes the same way as "Okay", but just while this
 * modal is on top.
 */
#include "economy/store/club_offer_payment_modal.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/modal_manager.h"
#include "wire/economy/stores.h"

namespace game {
namespace {

const Components<ClubOfferPaymentModal> components;

}  // namespace

void ClubOfferPaymentModal::Initialize(const std::string& userGems, const std::string& pkgId,
                                       ButtonAction action) {
  // Another purchase has come before "Okay".
  RunOnce(okBtnAction_);
  // These stand if the catalogue has no pack with this id, so the modal then shows a share of 0.
  std::string share = "0";
  int mates = 0;
  for (const auto& pack : The<ConfigManager>().GetClubOfferConfig("club_offer_store").options) {
    if (pack.pkgId != pkgId) continue;
    share = pack.clubGiveaway;
    mates = pack.totalShares;
  }
  gems->SetText(userGems);
  clubGems->SetText(share);
  people->SetTag("FOR_YOUR_CLAN_MEMBERS", {{"8", std::to_string(mates)}});
  if (const auto& membership = CurrentUser().clubData) {
    badge->SetBadgeIconByID(membership->BadgeID);
  }
  PlaySound("card_found");
  // Stored after the earlier action has run above; otherwise it would be overwritten and lost.
  okBtnAction_ = std::move(action);
}

void ClubOfferPaymentModal::OnOkay() {
  RunOnce(okBtnAction_);
  CloseModal();
}

void ClubOfferPaymentModal::OnBackBtn(const EventData*) {
  if (The<ModalManager>().IsTopModal(*this)) OnOkay();
}

}  // namespace game
