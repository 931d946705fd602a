#include "clubs/page/club_create_success.h"
#include "foundation/modal_manager.h"

// How the rest of the game opens what tells about a club, founds and edits it.
namespace game {

void ModalManager::OpenChooseClubBadgeModal() { OpenTemplate("ChooseClubBadgeModal"); }

void ModalManager::OpenClubCreateSuccesModal() {
  Open<ClubCreateSuccess>("ClubCreateSuccessModal");
}

void ModalManager::OpenClubEditModal() { OpenTemplate("ClubEditModal"); }

void ModalManager::OpenClubInfoModal(const std::string&) { OpenTemplate("ClubInfoModal"); }

void ModalManager::OpenClubLeaveModal() { OpenTemplate("ClubLeaveModal"); }

void ModalManager::OpenChooseLanguageModal() { OpenTemplate("ChooseLanguageModal"); }

}  // namespace game
