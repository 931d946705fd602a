#include "social/chat/open_chat.h"

#include "account/user_manager.h"
#include "foundation/modal_manager.h"
#include "social/chat/lobby_chat_message_modal.h"

namespace game {

void OpenChatWith(const std::string& fbid) {
  const FriendScrollData* person = The<FriendsManager>().Find(fbid);
  if (!person) return;
  The<ModalManager>().OpenLobbyChatModal(
      {.person = *person, .newMessages = CurrentUser().GetLobbyMessageCount(fbid, false)});
}

}  // namespace game
