#include "social/chat_manager.h"

#include "account/user_manager.h"
#include "net/network.h"

namespace game {

bool ChatManager::FetchChatMessages(wire::ChatType chatType, const std::string& channelCode) {
  auto* users = UserManager::Instance();
  if (requestSend || channelCode.empty() || !users || !users->userData) return false;
  requestSend = true;
  Network::Send("ch", "FL",
                wire::FetchChats{.channelCode = channelCode,
                                 .gameCode = users->userData->gameCode,
                                 .offset = chatMesasgesCount,
                                 .type = chatType});
  return true;
}

void ChatManager::PostChatMessage(const wire::ClubChatMessage& message, wire::ChatType chatType,
                                  const std::string& channelCode) {
  Network::Send("ch", "PM",
                wire::PostChat{.channelCode = channelCode, .data = message, .type = chatType});
}

void ChatManager::UnSubscribeUser(wire::ChatType, const std::string& channelCode) {
  Reload();
  if (!channelCode.empty()) {
    Network::Send("ch", "UU", wire::SubscribeUser{.channelCode = channelCode});
  }
}

void ChatManager::MakeMap(const wire::List<wire::Box<wire::MemberData>>& members) {
  for (const auto& member : members) {
    if (member) gameCodeNameMap[member->gameCode] = member->name;
  }
}

void ChatManager::Reload() {
  chatMesasgesCount = 0;
  Sequence = 0;
  noNewMessages = false;
  requestSend = false;
}

}  // namespace game
