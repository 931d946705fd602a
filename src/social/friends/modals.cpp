/*
 * Defines the ModalManager methods that open the friend list, a chat and the report question, each
 * by passing its arguments on to Open.
 */
#include "foundation/modal_manager.h"
#include "social/chat/chat_report_confirm_modal.h"
#include "social/chat/lobby_chat_message_modal.h"
#include "social/friends/simple_friends_modal.h"

// How the rest of the game opens the list of friends and the chats with them.
namespace game {

void ModalManager::OpenSimpleFriendList(FriendListType friendListType, const std::string&,
                                        const std::string& bottomMessage,
                                        const std::string& btnName, const std::string&,
                                        const std::string& openFbid) {
  // The two unnamed parameters are dropped. FriendRowItem closes this list by the same name after
  // a tap for dice, so both strings must agree.
  Open<SimpleFriendsModal>("SimpleFriendsModal", friendListType, bottomMessage, btnName, openFbid);
}

void ModalManager::OpenLobbyChatModal(const LobbyChatModalData& data) {
  Open<LobbyChatMessageModal>("LobbyChatModal", data);
}

void ModalManager::OpenChatReportConfirmModal(const std::string& gameCode,
                                              const std::string& message) {
  Open<ChatReportConfirmModal>("ChatReportConfirmModal", gameCode, message);
}

}  // namespace game
