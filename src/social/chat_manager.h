#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "foundation/awaited.h"
#include "foundation/singleton.h"
#include "wire/social/club.h"
#include "wire/social/club_chat.h"

namespace game {

using namespace engine;

// The client's end of the chats: the feed of the club and the talk at the table. It keeps no lines:
// what it accepts goes out as "send-chatdata-list" (a page of earlier lines) and "send-message"
// (one line). Whoever shows them tells the two chats apart by the type of the page or of the line.
//
// The server numbers its lines from 1 after each page. A gap means that one was lost: then the feed
// is read anew.
class ChatManager : public Singleton<ChatManager> {
 public:
  std::unordered_map<std::string, std::string> gameCodeNameMap;  // of club members
  int chatMesasgesCount = 0;                                     // lines of the club that are held
  int Sequence = 0;             // of the last line that was accepted
  bool noNewMessages = false;   // there are no earlier lines
  bool requestSend = false;     // a page is on its way
  bool isDirty = false;         // the feed has to be read anew when it opens
  bool pendingMessage = false;  // the server has not confirmed the player's last line

  void OnCreated() override;

  // Asks for earlier lines. False when it did not.
  bool FetchChatMessages(wire::ChatType chatType, const std::string& channelCode);
  // Shows the line at once. False when an earlier one still waits for its confirmation ("chat-
  // spinner" with 1); then nothing is sent or shown.
  bool PostChatMessage(const wire::ClubChatMessage& message, wire::ChatType chatType,
                       const std::string& channelCode);
  void UnSubscribeUser(wire::ChatType chatType, const std::string& channelCode);
  // Reads the feed of the club anew, from its newest page on.
  void Reconnect();
  // Learns the names of club members.
  void MakeMap(const wire::List<wire::Box<wire::MemberData>>& members);
  // Lines tell when they end as seconds left or as Unix time. Makes it Unix time.
  static void SetExpiryTime(wire::ClubChatMessage& line);
  bool CheckDirty() const { return isDirty; }
  // Whether the player's last line may not have arrived. The newest page tells.
  bool IsUnsure() const { return unsure_.has_value(); }

  // One message of the router "ch": its payload code and its whole text.
  void OnMessage(std::string_view code, std::string_view data);
  void OnPage(const wire::FetchChatsAck& page);
  void OnLine(wire::ClubChatMessage line);
  void RouterJoinAckHandler();
  void Reload();

 private:
  // What the player has said to the club and the server has not confirmed.
  struct Unsure {
    wire::ClubChatMessage line;
    std::string channelCode;
    int64_t time = 0;     // Unix time when it was written
    int timesBefore = 0;  // how often they had just said the same
    Awaited answer;
  };

  bool Keep(wire::ClubChatMessage& line);
  void PostAgain();
  void Resynchronise(wire::ChatType chatType);

  AwaitedLast clubPage_;
  std::string newestOf_;  // the club of which that page has all that was said; else empty
  int pageOffset_ = 0;    // how many lines were held when that page was asked for
  std::optional<Unsure> unsure_;
  wire::List<wire::Box<wire::ClubChatMessage>> known_;  // the newest page, and own lines since
};

}  // namespace game
