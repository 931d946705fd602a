#include "social/chat_manager.h"

#include <charconv>

#include "account/user_manager.h"
#include "foundation/yr_time.h"
#include "net/network.h"

namespace game {
namespace {

constexpr int64_t kLongestTimeLeft = 3'000'000;

}  // namespace

bool ChatManager::FetchChatMessages(wire::ChatType chatType, const std::string& channelCode) {
  const UserData* player = The<UserManager>().GetUser();
  if (requestSend || channelCode.empty() || !player) return false;
  requestSend = true;
  Network::Send("ch", "FL",
                wire::FetchChats{.channelCode = channelCode,
                                 .gameCode = player->gameCode,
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

void ChatManager::SetExpiryTime(wire::ClubChatMessage& line) {
  int64_t value = 0;
  const char* end = line.expiry.data() + line.expiry.size();
  auto [stop, error] = std::from_chars(line.expiry.data(), end, value);
  if (error != std::errc() || stop != end || value > kLongestTimeLeft) return;
  line.expiry = std::to_string(YRTime::UnixTimeNow() + value);
}

void ChatManager::Reload() {
  chatMesasgesCount = 0;
  Sequence = 0;
  noNewMessages = false;
  requestSend = false;
}

}  // namespace game
