/*
 * Finds a person by id and opens the chat modal with that record and the count of lobby messages
 * the chat store gives for it.
 */
#include "social/chat/open_chat.h"

#include "account/user_manager.h"
#include "social/chat/lobby_chat_message_modal.h"
#include "social/lobby_chat_store.h"
#include "social/modals.h"

namespace game {

void OpenChatWith(const std::string& fbid) {
  const FriendScrollData* person = The<FriendsManager>().Find(fbid);
  if (!person) return;
  modals::OpenLobbyChatModal(
      {.person = *person, .newMessages = FriendChats().GetLobbyMessageCount(fbid, false)});
}

}  // namespace game
