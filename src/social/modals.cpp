#include "foundation/modal_manager.h"

#include "social/choose_lang_modal.h"

// How the rest of the game opens the modals of this folder.
namespace game {

void ModalManager::OpenProfileModal(const ProfileModalData*) { OpenTemplate("ProfileModal"); }

void ModalManager::OpenProfileSettingsModal() { OpenTemplate("ProfileSettingsModal"); }

void ModalManager::OpenLobbyChatModal(const LobbyChatModalData&) { OpenTemplate("LobbyChatModal"); }

void ModalManager::OpenChooseAvatarModal() { OpenTemplate("ChooseAvatarModal"); }

void ModalManager::OpenChooseLangModal() { Open<ChooseLangModal>("ChooseLangModal"); }

void ModalManager::OpenCountryChangeModal(bool) { OpenTemplate("ChooseCountryModal"); }

void ModalManager::OpenChatReportConfirmModal(const std::string&, const std::string&) {
  OpenTemplate("ChatReportConfirmModal");
}

FriendsModal* ModalManager::OpenFriendModal() {
  OpenTemplate("FriendsModal");
  return nullptr;
}

void ModalManager::OpenFacebookBenefits(const std::string&) { OpenTemplate("FriendsModal"); }

void ModalManager::OpenFacebookPermission(const std::string&) { OpenTemplate("FriendsModal"); }

void ModalManager::OpenFbInviteShare(const std::string&) { OpenTemplate("FriendsModal"); }

void ModalManager::OpenSimpleFriendList(FriendListType, const std::string&, const std::string&,
                                        const std::string&, const std::string&,
                                        const std::string&) {
  OpenTemplate("SimpleFriendsModal");
}

void ModalManager::OpenReferralModal(int, int) { OpenTemplate("ReferralModal"); }

void ModalManager::OpenRefereeModal(int) { OpenTemplate("ReferralModal"); }

void ModalManager::OpenReferralInfoModal(int, const std::string&) { OpenTemplate("ReferralInfo"); }

void ModalManager::OpenGiftModal(int) { OpenTemplate("GiftModal"); }

void ModalManager::OpenVoiceChatModal() { OpenTemplate("VoiceChatModal"); }

}  // namespace game
