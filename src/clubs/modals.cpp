#include "clubs/feed/choose_dice_request_modal.h"
#include "clubs/gifts/club_offer_payment_modal.h"
#include "clubs/gifts/donation_receive_modal.h"
#include "clubs/members/club_requests_modal.h"
#include "foundation/modal_manager.h"

// How the rest of the game opens the modals of this folder.
namespace game {

void ModalManager::OpenChooseDiceRequestModal() {
  Open<ChooseDiceRequestModal>("ChooseDiceRequestModal");
}

void ModalManager::OpenDonationRecieveModal(const wire::List<wire::DonationsReceived>& donations) {
  Open<DonationReceiveModal>("DonationReceiveModal", donations);
}

void ModalManager::OpenClubOfferPaymentModal(const std::string& userGems, const std::string& pkgId,
                                             ButtonAction action) {
  Open<ClubOfferPaymentModal>("ClubOfferPurchaseModal", userGems, pkgId, std::move(action));
}

void ModalManager::OpenClubRequestsModal(const wire::ClubData& club) {
  Open<ClubRequestsModal>("ClubJoinRequestModal", club);
}

}  // namespace game
