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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::expiry>("EX"),
      Field<&T::roomCost>("RC"),
      Field<&T::gameMode>("GM"),
      Field<&T::gameType>("GT"),
      Field<&T::roomType>("RT"),
      Field<&T::roomId>("RI"),
      Field<&T::fbid>("FBID"),
      Field<&T::avatarId>("AV"),
      Field<&T::userID>("UI"),
      Field<&T::name>("NM"),
      Field<&T::senderID>("SID"),
      Field<&T::badgeID>("BID"),
      Field<&T::type>("TY"),
      Field<&T::clubCode>("CLC"));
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
