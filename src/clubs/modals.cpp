#include "clubs/members/club_requests_modal.h"
#include "foundation/modal_manager.h"

// How the rest of the game opens the modals of this folder.
namespace game {

void ModalManager::OpenChooseDiceRequestModal() { OpenTemplate("ChooseDiceRequestModal"); }

void ModalManager::OpenDonationRecieveModal(const wire::List<wire::DonationsReceived>&) {
  OpenTemplate("DonationReceiveModal");
}

void ModalManager::OpenClubOfferPaymentModal(const std::string&, const std::string&, ButtonAction) {
  OpenTemplate("ClubOfferPurchaseModal");
}

void ModalManager::OpenClubRequestsModal(const wire::ClubData& club) {
  Open<ClubRequestsModal>("ClubJoinRequestModal", club);
}

}  // namespace game
