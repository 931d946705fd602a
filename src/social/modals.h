#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "wire/date_time.h"

namespace game {

enum class FriendListType : int32_t;
class FriendsModal;
struct GameToastParams;
enum class InputModalType : int32_t;
struct LobbyChatModalData;
struct ProfileModalData;

// The dialogs of people.
namespace modals {

void OpenInputModal(const std::string& heading, const std::string& btnName, InputModalType type);
void OpenSimpleFriendList(FriendListType friendListType, const std::string& btnName,
                          const std::string& btmMessage = {}, const std::string& openFbid = {});
// Lets the player choose friends; who is not logged in with friends is asked to.
void OpenFriendPicker(FriendListType type, const std::string& heading,
                      const std::string& btnName = "SEND", const std::string& btmMessage = {});
// Friends, or the social network's own way to them, for the game that waits for players.
void OpenInviteToGame();
void OpenLobbyChatModal(const LobbyChatModalData& data);
void OpenChatReportConfirmModal(const std::string& gameCode, const std::string& message);
void OpenProfileModal(const ProfileModalData& data);
// Of somebody about whom the server has yet to be asked.
void OpenProfileModal(std::function<void()> ask);
void OpenSettingsModal();
void OpenProfileSettingsModal();
void OpenChooseAvatarModal();
void OpenChooseLangModal();
void OpenCountryChangeModal(bool calledFromClubPage);
FriendsModal* OpenFriendModal();
void OpenFacebookBenefits(const std::string& heading);
void OpenFacebookPermission(const std::string& heading);
void OpenFbInviteShare(const std::string& heading);
// Why a login with the social network failed: a tag, or the network's own words.
void ShowSocialLoginError(const std::string& message);
void OpenReferralModal(int countGems, int countFriends);
void OpenRefereeModal(int countGems);
void OpenReferralInfoModal(int countGems, const std::string& inviteCode);
void OpenVoiceChatModal();
void OpenGameInvite(const GameToastParams& data);
// Also while it is sliding out.
bool IsGameToastOpen();
void ShowChatBan(int banLevel, const wire::DateTime& banTimeLeft);

}  // namespace modals

}  // namespace game
