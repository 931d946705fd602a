#include "clubs/members/club_requests_modal.h"
#include "clubs/page/club_create_success.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"

// How the rest of the game opens the modals of this folder.
namespace game {

void ModalManager::OpenClubLeagueResultModal(int, int, int, int, int) {
  Raise("close_member_info");
  OpenTemplate("ClubLeagueResultModal");
}

void ModalManager::OpenChooseClubBadgeModal() { OpenTemplate("ChooseClubBadgeModal"); }

void ModalManager::OpenClubCreateSuccesModal() {
  Open<ClubCreateSuccess>("ClubCreateSuccessModal");
}

void ModalManager::OpenClubEditModal() { OpenTemplate("ClubEditModal"); }

void ModalManager::OpenChooseDiceRequestModal() { OpenTemplate("ChooseDiceRequestModal"); }

void ModalManager::OpenDonationRecieveModal(const wire::List<wire::DonationsReceived>&) {
  OpenTemplate("DonationReceiveModal");
}

void ModalManager::OpenClubOfferPaymentModal(const std::string&, const std::string&, ButtonAction) {
  OpenTemplate("ClubOfferPurchaseModal");
}

void ModalManager::OpenClubInfoModal(const std::string&) { OpenTemplate("ClubInfoModal"); }

void ModalManager::OpenClubLeaveModal() { OpenTemplate("ClubLeaveModal"); }

void ModalManager::OpenClubRequestsModal(const wire::ClubData& club) {
  Open<ClubRequestsModal>("ClubJoinRequestModal", club);
}

void ModalManager::OpenChooseLanguageModal() { OpenTemplate("ChooseLanguageModal"); }

void ModalManager::OpenLastLeagueModal(const wire::ClubLeagueLastResult&) {
  OpenTemplate("ClubLastLeagueResultModal");
}

void ModalManager::OpenClubLeagueInfoModal(int) { OpenTemplate("ClubLeagueInfoModal"); }

void ModalManager::OpenClubLeaguePrizeInfoModal(int) { OpenTemplate("ClubLeaguePrizeInfoModal"); }

}  // namespace game
