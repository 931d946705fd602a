/*
 * Asks the server for the lobby chats that belong to ownFbid_. FetchLobbyChats sends the request
 * and returns no result. The other methods change no state, the message count is 0 for every
 * argument, and the list of messages is empty.
 */
#include "account/lobby_chat_store.h"

#include "net/network.h"
#include "social/lobby_chat_message_data.h"

namespace game {

void LobbyChatStore::LobbyChatOperations() {}
void LobbyChatStore::GetUnreadMessageCount() {}
void LobbyChatStore::FetchLobbyChats() {
  // The id is read at the moment of the call, so ownFbid_ has to be set before.
  Network::Send("ch", "FLC", wire::LobbyChatInfo{.fbID = ownFbid_});
}
void LobbyChatStore::AddAndSortLobbyChats(const wire::List<wire::Box<wire::LobbyChatMessage>>&) {}
void LobbyChatStore::AddLobbychat(wire::LobbyChatMessage) {}
void LobbyChatStore::AddNewMessageCount(const std::string&) {}
void LobbyChatStore::SaveNewMessageCount() {}
int LobbyChatStore::GetLobbyMessageCount(std::string_view, bool) const { return 0; }
std::vector<LobbyChatMessageData> LobbyChatStore::GetChatMessages(std::string_view) const {
  return {};
}
void LobbyChatStore::LobbyMessageRead(const std::string&) {}
void LobbyChatStore::ClearConversation(const std::string&) {}
void LobbyChatStore::ShowLobbyMessageToast(const Senders&, const wire::LobbyChatMessage&, bool,
                                           bool) {}

}  // namespace game
