#pragma once

#include "wire/message.h"

namespace wire {

enum class LobbyChatType : int32_t { TextMessage, Emoji };

// One line between two friends, on the wire and in the cache file.
struct LobbyChatMessage {
  Text name;
  Text fbID;  // the sender; in the player's own stored lines the friend
  Text message;
  LobbyChatType msgType{};
  int64_t timeDifference = 0;  // received: age in seconds; stored: local time in ticks
  Text RecipientFbid;

  static constexpr auto wire = Fields(
      Field<&LobbyChatMessage::name>("NM"),
      Field<&LobbyChatMessage::fbID>("FBID"),
      Field<&LobbyChatMessage::message>("MSG"),
      Field<&LobbyChatMessage::msgType>("TY"),
      Field<&LobbyChatMessage::timeDifference>("TD"),
      Field<&LobbyChatMessage::RecipientFbid>("RFD"));
};

// Names the player whose kept lines are fetched or confirmed.
struct LobbyChatInfo {
  Text fbID;

  static constexpr auto wire = Fields(Field<&LobbyChatInfo::fbID>("FBID"));
};

// Toggles the mute of a friend, or the notifications when no friend is named.
struct LobbyChatUserPref {
  Text fbID;
  bool notificationStatus = false;

  static constexpr auto wire = Fields(
      Field<&LobbyChatUserPref::fbID>("FBID"),
      Field<&LobbyChatUserPref::notificationStatus>("NS"));
};

// Answers the mute of a friend.
struct LobbyChatMuteUserAck {
  Text error;  // "1": failed
  Text fbid;

  static constexpr auto wire = Fields(
      Field<&LobbyChatMuteUserAck::error>("ER"),
      Field<&LobbyChatMuteUserAck::fbid>("FBID"));
};

// Answers the change of the notifications.
struct LobbyChatDisableNotificationAck {
  Text error;  // "1": failed
  bool isDisabled = false;

  static constexpr auto wire = Fields(
      Field<&LobbyChatDisableNotificationAck::error>("ER"),
      Field<&LobbyChatDisableNotificationAck::isDisabled>("LND"));
};

using SendLobbyChatMessage = Message<LobbyChatMessage>;             // out ch/SLC
using LobbyChatReceived = Message<LobbyChatMessage>;                // in ch/SLC
using LobbyChatInfoPayload = Message<LobbyChatInfo>;                // out ch/FLC, ch/LCD
using FetchLobbyChatAck = Message<List<Box<LobbyChatMessage>>>;     // in ch/FLCA
using LobbyChatUserPrefPayload = Message<LobbyChatUserPref>;        // out us/LMU
using LobbyChatMuteUserAckMessage = Message<LobbyChatMuteUserAck>;  // in us/LMUA
using LobbyChatDisableNotification = Message<LobbyChatUserPref>;    // out us/LND
using LobbyChatDisableNotificationAckMessage =
    Message<LobbyChatDisableNotificationAck>;  // in us/LNDA

using LobbyChatRecords =
    Records<LobbyChatMessage, LobbyChatInfo, LobbyChatUserPref, LobbyChatMuteUserAck,
            LobbyChatDisableNotificationAck, SendLobbyChatMessage, LobbyChatReceived,
            LobbyChatInfoPayload, FetchLobbyChatAck, LobbyChatUserPrefPayload,
            LobbyChatMuteUserAckMessage, LobbyChatDisableNotification,
            LobbyChatDisableNotificationAckMessage>;

}  // namespace wire
