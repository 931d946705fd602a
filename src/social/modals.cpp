#include "account/user_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "social/game_toast.h"

#include "play/gifts/gift_modal.h"
#include "social/choose_lang_modal.h"
#include "social/friends_modal.h"
#include "social/profile/choose_avatar_modal.h"
#include "social/profile/choose_country_modal.h"
#include "social/profile/profile_modal.h"
#include "social/profile/profile_settings_modal.h"
#include "social/referral.h"
#include "social/voice/voice_chat_modal.h"

// How the rest of the game opens the modals of this folder.
namespace game {
namespace {

constexpr int kForEver = 3;

void CloseCommon(Button*) { The<ModalManager>().CloseCommonModal(); }

}  // namespace

void ModalManager::OpenProfileModal(const ProfileModalData& data) {
  Open<ProfileModal>("ProfileModal", data);
}

void ModalManager::OpenProfileModal(std::function<void()> ask) {
  Open<ProfileModal>("ProfileModal", std::move(ask));
}

// There is one dialog for all settings.
void ModalManager::OpenSettingsModal() { OpenProfileSettingsModal(); }

void ModalManager::OpenProfileSettingsModal() {
  Open<ProfileSettingsModal>("ProfileSettingsModal");
}

void ModalManager::OpenChooseAvatarModal() { Open<ChooseAvatarModal>("ChooseAvatarModal"); }

void ModalManager::OpenChooseLangModal() { Open<ChooseLangModal>("ChooseLangModal"); }

void ModalManager::OpenCountryChangeModal(bool calledFromClubPage) {
  Open<ChooseCountryModal>("ChooseCountryModal", calledFromClubPage);
}

FriendsModal* ModalManager::OpenFriendModal() {
  Object* modal = OpenTemplate("FriendsModal");
  return modal ? modal->Get<FriendsModal>() : nullptr;
}

void ModalManager::OpenFacebookBenefits(const std::string& heading) {
  Open<FriendsModal>("FriendsModal", FriendsModalType::Benefits, heading);
}

void ModalManager::OpenFacebookPermission(const std::string& heading) {
  Open<FriendsModal>("FriendsModal", FriendsModalType::Permission, heading);
}

void ModalManager::OpenFbInviteShare(const std::string& heading) {
  Open<FriendsModal>("FriendsModal", FriendsModalType::FbInviteShare, heading);
}

void ModalManager::OpenReferralModal(int countGems, int countFriends) {
  Open<ReferralModal>("ReferralModal", countGems, countFriends);
}

void ModalManager::OpenRefereeModal(int countGems) {
  Open<ReferralModal>("ReferralModal", countGems);
}

void ModalManager::OpenReferralInfoModal(int countGems, const std::string& inviteCode) {
  Open<ReferralInfoModal>("ReferralInfo", countGems, inviteCode);
}

void ModalManager::OpenGiftModal(int playerIndex) { Open<GiftModal>("GiftModal", playerIndex); }

void ModalManager::OpenVoiceChatModal() { Open<VoiceChatModal>("VoiceChatModal"); }

void ModalManager::OpenGameInvite(const GameToastParams& data) {
  Open<GameToast>("GameToast", data);
}

bool ModalManager::IsGameToastOpen() const {
  Object* toast = Cached("GameToast");
  return toast && toast->Parent();
}

void ModalManager::ShowChatBan(int banLevel, const wire::DateTime& banTimeLeft) {
  auto& locale = The<LocaleManager>();
  std::string message = locale.GetLocaleString("CHAT_BAN_3");
  if (banLevel != kForEver) {
    double left = YRTime::SecondsUntil(banTimeLeft);
    if (left < 0) {
      auto& users = The<UserManager>();
      if (users.userData) users.userData->banLevel = 0;
      return;
    }
    if (banLevel == 1 || banLevel == 2) {
      message = locale.GetLocaleString(banLevel == 1 ? "CHAT_BAN_1" : "CHAT_BAN_2", "TIME_LEFT",
                                       YRTime::FormatTime(static_cast<int32_t>(left), 3, false));
    }
  }
  OpenCommonModal({.greenBtnAction = CloseCommon,
                   .greenBtnName = "Close",
                   .stubborn = true,
                   .heading = "BANNED",
                   .message = message});
}

}  // namespace game
