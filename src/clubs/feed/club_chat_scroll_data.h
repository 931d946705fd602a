#pragma once

#include <memory>
#include <string_view>

#include "foundation/base_scroll_data.h"
#include "wire/social/club_chat.h"

namespace game {

// One line of the club feed.
struct ClubChatScrollData : BaseScrollData {
  wire::ChatMessageType type{};
  wire::Text message;   // what was written; an offer's time stamp, which is its key
  wire::Text name;      // of the sender
  wire::Text Text;      // the same as the message, for offers only
  wire::Text gameCode;  // of the sender, and the key of all requests; an invite's room
  wire::Text userID;
  int count = 0;      // donated so far; an offer's gems for each
  int maxAmt = 0;     // asked for; how many can claim an offer
  wire::Text expiry;  // Unix time in seconds, or empty
  wire::Text diceID;
  int faceID = 0;  // from 1
  wire::Text roomID;
  wire::GameMode gameMode{};
  wire::GameType gameType{};
  wire::RoomType roomType{};
  int roomCost = 0;
  wire::List<wire::Text> donors;  // game codes of those who gave, or who claimed
  wire::List<wire::Box<wire::ClubPlayerInfo>> players;
  bool isWaiting = false;  // the server has not confirmed it yet

  static std::shared_ptr<ClubChatScrollData> Of(const wire::ClubChatMessage& line);
  bool HasDonor(std::string_view code) const;
};

}  // namespace game
