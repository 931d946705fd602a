#pragma once

#include "wire/record.h"

namespace wire {

enum class DeepLinkType : int32_t { GameInvite = 1, Referral, ClubInvite };

// What an invite or share link carries.
struct DeepLinkPayload {
  int64_t expiry = 0;  // Unix time
  int32_t roomCost = 0;
  int32_t gameMode = 0;
  int32_t gameType = 0;
  int32_t roomType = 0;
  Text roomId;
  Text fbid;
  Text avatarId;
  Text userID;
  Text name;
  Text senderID;  // equals userID
  int32_t badgeID = 0;
  DeepLinkType type{};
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

using ShareLinkRecords = Records<DeepLinkPayload>;

}  // namespace wire
