#pragma once

#include <string>
#include <vector>

#include "foundation/base_scroll_data.h"
#include "wire/social/lobby_chat.h"

namespace game {

// A row of a chat.
struct LobbyChatMessageData : BaseScrollData {
  enum class Kind {
    Friend = -1,  // a line of theirs
    Day = 0,      // what follows is from that day
    Own = 1,
    Today = 2,
    Unread = 3,  // what follows is new
    Muted = 4,
  };
  Kind align = Kind::Day;
  std::string name;
  std::string message;
  std::string avatarId;
  wire::LobbyChatType msgType = wire::LobbyChatType::TextMessage;
  std::string datetimeString;  // the time of a line, the text of other rows
};

// How a chat is shown.
struct ChatView {
  std::string ownFbid;
  std::string avatarId;   // of the friend
  int newMessages = 0;    // has a mark above so many of the newest lines
  std::string mutedText;  // stands below a muted friend's chat; none when it is empty
};

// The rows of a chat from the newest to the oldest, with each day's name above its lines.
ScrollEntries MakeChatRows(const std::vector<wire::LobbyChatMessage>& newestFirst,
                           const ChatView& view);

}  // namespace game
