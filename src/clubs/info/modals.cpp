#include "clubs/info/choose_club_lang_modal.h"
#include "clubs/info/club_info_modal.h"
#include "clubs/info/club_leave_modal.h"
#include "foundation/modal_manager.h"

// How the rest of the game opens what tells about a club, founds and edits it.
namespace game {

void ModalManager::OpenChooseClubBadgeModal() { OpenTemplate("ChooseClubBadgeModal"); }

void ModalManager::OpenClubCreateSuccesModal() { OpenTemplate("ClubCreateSuccessModal"); }

void ModalManager::OpenClubEditModal() { OpenTemplate("ClubEditModal"); }

void ModalManager::OpenClubInfoModal(const std::string& clubCode) {
  Open<ClubInfoModal>("ClubInfoModal", clubCode);
}

void ModalManager::OpenClubLeaveModal() { Open<ClubLeaveModal>("ClubLeaveModal"); }

void ModalManager::OpenChooseLanguageModal() { Open<ChooseClubLangModal>("ChooseLanguageModal"); }

}  // namespace game
