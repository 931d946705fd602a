#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "foundation/singleton.h"
#include "wire/social/club.h"
#include "wire/social/club_chat.h"

namespace game {

// The chats of the club and of the table.
class ChatManager : public Singleton<ChatManager> {
 public:
  std::unordered_map<std::string, std::string> gameCodeNameMap;
  int chatMesasgesCount = 0;  // lines of the club that are held
  int Sequence = 0;
  bool noNewMessages = false;
  bool requestSend = false;

  // Asks for earlier lines. False when it did not.
  bool FetchChatMessages(wire::ChatType chatType, const std::string& channelCode);
  void PostChatMessage(const wire::ClubChatMessage& message, wire::ChatType chatType,
                       const std::string& channelCode);
  void UnSubscribeUser(wire::ChatType chatType, const std::string& channelCode);
  // Learns the names of club members.
  void MakeMap(const wire::List<wire::Box<wire::MemberData>>& members);
  // Lines tell when they end as seconds left or as Unix time. Makes it Unix time.
  static void SetExpiryTime(wire::ClubChatMessage& line);
  // One message of the router "ch": its payload code and its whole text.
  void OnMessage(std::string_view /*code*/, std::string_view /*data*/) {}
  void Reload();
};

}  // namespace game
