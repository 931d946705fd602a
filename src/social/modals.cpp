/*
 * Opens the dialogs of the social features through the ModalManager, naming each by a string and
 * handing on what its class needs. Most functions here only pass their arguments along. The friend
 * pickers first look at the player's account and may lead to a FriendsModal instead of the list,
 * and the ban notice works out its text, or finds that the ban has run out. No state is kept here,
 * but an expired ban is cleared in the UserManager's data.
 */
#include "social/modals.h"

#include "account/user_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "social/chat/chat_report_confirm_modal.h"
#include "social/chat/lobby_chat_message_modal.h"
#include "social/choose_lang_modal.h"
#include "social/friends/simple_friends_modal.h"
#include "social/friends_modal.h"
#include "social/game_toast.h"
#include "social/input_modal.h"
#include "social/profile/choose_avatar_modal.h"
#include "social/profile/choose_country_modal.h"
#include "social/profile/profile_modal.h"
#include "social/profile/profile_settings_modal.h"
#include "social/referral.h"
#include "social/voice/voice_chat_modal.h"

namespace game::modals {

namespace {

// The ban level without an end; ShowChatBan doesn't look at the time left for it.
constexpr int kForEver = 3;

}  // namespace

void OpenInputModal(const std::string& heading, const std::string& btnName, InputModalType type) {
  The<ModalManager>().Open<InputModal>("InputModal", heading, btnName, type);
}

void OpenSimpleFriendList(FriendListType friendListType, const std::string& btnName,
                          const std::string& btmMessage, const std::string& openFbid) {
  // The dialog takes the bottom message before the button name, the other way round than this
  // function. Both are strings, so the compiler wouldn't notice a swap.
  The<ModalManager>().Open<SimpleFriendsModal>("SimpleFriendsModal", friendListType, btmMessage,
                                               btnName, openFbid);
}

// The first check that fails decides which dialog comes up, and the list then stays closed. The
// heading is used only when the player isn't connected; the permission dialog has its own, and the
// list gets none.
void OpenFriendPicker(FriendListType type, const std::string& heading, const std::string& btnName,
                      const std::string& btmMessage) {
  auto& users = The<UserManager>();
  if (!users.IsFbConnected(true)) return OpenFacebookBenefits(heading);
  if (!users.HasFriendListPermission()) return OpenFacebookPermission("ALLOW_ACCESS");
  OpenSimpleFriendList(type, btnName, btmMessage);
}

// Unlike OpenFriendPicker, this asks only for the connection, not for the friend list permission.
void OpenInviteToGame() {
  if (!The<UserManager>().IsFbConnected(true)) return OpenFbInviteShare("INVITE_FRIENDS");
  OpenSimpleFriendList(FriendListType::GameInvite, "INVITE", "OR_SHARE");
}

void OpenLobbyChatModal(const LobbyChatModalData& data) {
  // The dialog's name differs from its class name here, so one can't be derived from the other.
  The<ModalManager>().Open<LobbyChatMessageModal>("LobbyChatModal", data);
}

void OpenChatReportConfirmModal(const std::string& gameCode, const std::string& message) {
  The<ModalManager>().Open<ChatReportConfirmModal>("ChatReportConfirmModal", gameCode, message);
}

void OpenProfileModal(const ProfileModalData& data) {
  The<ModalManager>().Open<ProfileModal>("ProfileModal", data);
}

void OpenProfileModal(std::function<void()> ask) {
  The<ModalManager>().Open<ProfileModal>("ProfileModal", std::move(ask));
}

// There is one dialog for all settings.
void OpenSettingsModal() { OpenProfileSettingsModal(); }

void OpenProfileSettingsModal() {
  The<ModalManager>().Open<ProfileSettingsModal>("ProfileSettingsModal");
}

void OpenChooseAvatarModal() { The<ModalManager>().Open<ChooseAvatarModal>("ChooseAvatarModal"); }

void OpenChooseLangModal() { The<ModalManager>().Open<ChooseLangModal>("ChooseLangModal"); }

void OpenCountryChangeModal(bool calledFromClubPage) {
  The<ModalManager>().Open<ChooseCountryModal>("ChooseCountryModal", calledFromClubPage);
}

// Returns null when the dialog or its FriendsModal can't be had, so callers must check. No type or
// heading is passed on this way.
FriendsModal* OpenFriendModal() {
  Object* modal = The<ModalManager>().OpenTemplate("FriendsModal");
  return modal ? modal->Get<FriendsModal>() : nullptr;
}

// This and the next two functions open the same dialog; the FriendsModalType tells it which form
// to take.
void OpenFacebookBenefits(const std::string& heading) {
  The<ModalManager>().Open<FriendsModal>("FriendsModal", FriendsModalType::Benefits, heading);
}

void OpenFacebookPermission(const std::string& heading) {
  The<ModalManager>().Open<FriendsModal>("FriendsModal", FriendsModalType::Permission, heading);
}

void OpenFbInviteShare(const std::string& heading) {
  The<ModalManager>().Open<FriendsModal>("FriendsModal", FriendsModalType::FbInviteShare, heading);
}

void ShowSocialLoginError(const std::string& message) {
  The<ModalManager>().OpenCommonModal({.greenBtnAction = CloseMessage,
                                       .greenBtnName = "OKAY",
                                       .heading = "LOGIN_ERR",
                                       .message = message});
}

void OpenReferralModal(int countGems, int countFriends) {
  The<ModalManager>().Open<ReferralModal>("ReferralModal", countGems, countFriends);
}

// Shares its dialog with OpenReferralModal; only the missing friend count sets the two calls
// apart.
void OpenRefereeModal(int countGems) {
  The<ModalManager>().Open<ReferralModal>("ReferralModal", countGems);
}

void OpenReferralInfoModal(int countGems, const std::string& inviteCode) {
  The<ModalManager>().Open<ReferralInfoModal>("ReferralInfo", countGems, inviteCode);
}

void OpenVoiceChatModal() { The<ModalManager>().Open<VoiceChatModal>("VoiceChatModal"); }

void OpenGameInvite(const GameToastParams& data) {
  The<ModalManager>().Open<GameToast>("GameToast", data);
}

bool IsGameToastOpen() {
  Object* toast = The<ModalManager>().Cached("GameToast");
  // A cached toast may be out of the scene, so it counts as open only while it has a parent.
  return toast && toast->Parent();
}

// At level 3 the text is CHAT_BAN_3, whatever the time. At level 1 with 90.7 seconds left it is
// CHAT_BAN_1 with 90 seconds formatted into it. At level 2 with -5 seconds no dialog opens and the
// stored level becomes 0.
void ShowChatBan(int banLevel, const wire::DateTime& banTimeLeft) {
  std::string message = Localized("CHAT_BAN_3");
  if (banLevel != kForEver) {
    double left = YRTime::SecondsUntil(banTimeLeft);
    if (left < 0) {
      auto& users = The<UserManager>();
      // The user data can be null. Only this local copy is changed here; the server isn't told.
      if (users.userData) users.userData->banLevel = 0;
      return;
    }
    if (banLevel == 1 || banLevel == 2) {
      message = Localized(banLevel == 1 ? "CHAT_BAN_1" : "CHAT_BAN_2", "TIME_LEFT",
                          YRTime::FormatTime(static_cast<int32_t>(left), 3, false));
    }
  }
  The<ModalManager>().OpenCommonModal({.greenBtnAction = CloseMessage,
                                       .greenBtnName = "Close",
                                       .stubborn = true,
                                       .heading = "BANNED",
                                       .message = message});
}

}  // namespace game::modals
