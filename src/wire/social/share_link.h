#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "wire/record.h"
#include "wire/table/game_enums.h"

namespace wire {

enum class DeepLinkType : int32_t {
  None = 0,
  GameInvite = 1,
  Referral = 2,
  ClubInvite = 3,
};

// What an invite or share link carries.
struct DeepLinkPayload {
  int64_t expiry = 0;  // Unix time
  int32_t roomCost = 0;
  GameMode gameMode = GameMode::None;
  GameType gameType = GameType::None;
  RoomType roomType = RoomType::None;
  Text roomId;
  Text fbid;
  Text avatarId;
  Text userID;
  Text name;
  Text senderID;  // equals userID
  int32_t badgeID = 0;
  DeepLinkType type = DeepLinkType::None;
  Text clubCode;

  static constexpr auto wire = Fields(
      Field<&DeepLinkPayload::expiry>("EX"),
      Field<&DeepLinkPayload::roomCost>("RC"),
      Field<&DeepLinkPayload::gameMode>("GM"),
      Field<&DeepLinkPayload::gameType>("GT"),
      Field<&DeepLinkPayload::roomType>("RT"),
      Field<&DeepLinkPayload::roomId>("RI"),
      Field<&DeepLinkPayload::fbid>("FBID"),
      Field<&DeepLinkPayload::avatarId>("AV"),
      Field<&DeepLinkPayload::userID>("UI"),
      Field<&DeepLinkPayload::name>("NM"),
      Field<&DeepLinkPayload::senderID>("SID"),
      Field<&DeepLinkPayload::badgeID>("BID"),
      Field<&DeepLinkPayload::type>("TY"),
      Field<&DeepLinkPayload::clubCode>("CLC"));
};

// The text that a link carries. The name loses the characters that have a meaning in links.
std::string WriteShareText(DeepLinkPayload payload);
// Also takes the text when a link service has put backslashes in front of its quotes.
std::optional<DeepLinkPayload> ReadShareText(std::string_view text);

// The long form of a link: an address with the text as its query.
std::string WriteShareLink(std::string_view address, const DeepLinkPayload& payload);
// The text in an opened link; null without one.
Text FindShareText(std::string_view link);

using ShareLinkRecords = Records<DeepLinkPayload>;

}  // namespace wire
