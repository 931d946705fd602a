#pragma once

#include "foundation/base_scroll_data.h"
#include "wire/social/club_chat.h"

namespace game {

// One line of the club feed.
struct ClubChatScrollData : BaseScrollData {
  wire::ChatMessageType type{};
  wire::Text message;   // what was written; an offer's time stamp, which is its key
  wire::Text Text;      // the same, for offers only
  wire::Text gameCode;  // of the sender, and the key of all requests
  int count = 0;        // donated so far
  int maxAmt = 0;       // asked for
  wire::Text expiry;    // Unix time in seconds, or empty
};

}  // namespace game
