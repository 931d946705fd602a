#pragma once

#include "wire/message.h"

namespace wire {

enum class LobbyChatType : int32_t {
  TextMessage = 0,
  Emoji = 1,
};

// One line between two friends, on the wire and in the cache file.
struct LobbyChatMessage {
  Text name;
  Text fbID;  // the sender; in the player's own stored lines the friend
  Text message;
  LobbyChatType msgType = LobbyChatType::TextMessage;
  int64_t timeDifference = 0;  // received: age in seconds; stored: local time in ticks
  // The player's own id in what they wrote. The server puts something else into the lines of friends.
  Text RecipientFbid;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::name>("NM"),
      Field<&T::fbID>("FBID"),
      Field<&T::message>("MSG"),
      Field<&T::msgType>("TY"),
      Field<&T::timeDifference>("TD"),
      Field<&T::RecipientFbid>("RFD"));
};
using SendLobbyChatMessage = Message<LobbyChatMessage>;
using LobbyChatReceived = Message<LobbyChatMessage>;
using FetchLobbyChatAck = Message<List<Box<LobbyChatMessage>>>;

// Names the player whose kept lines are fetched or confirmed.
struct LobbyChatInfo {
  Text fbID;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::fbID>("FBID"));
};
using LobbyChatInfoPayload = Message<LobbyChatInfo>;

// Toggles the mute of a friend, or the notifications when no friend is named.
struct LobbyChatUserPref {
  Text fbID;
  bool notificationStatus = false;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::fbID>("FBID"),
      Field<&T::notificationStatus>("NS"));
};
using LobbyChatUserPrefPayload = Message<LobbyChatUserPref>;
using LobbyChatDisableNotification = Message<LobbyChatUserPref>;

// Answers the mute of a friend.
struct LobbyChatMuteUserAck {
  Text error;  // "1": failed
  Text fbid;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::error>("ER"),
      Field<&T::fbid>("FBID"));
};
using LobbyChatMuteUserAckMessage = Message<LobbyChatMuteUserAck>;

// Answers the change of the notifications.
struct LobbyChatDisableNotificationAck {
  Text error;  // "1": failed
  bool isDisabled = false;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::error>("ER"),
      Field<&T::isDisabled>("LND"));
};
using LobbyChatDisableNotificationAckMessage = Message<LobbyChatDisableNotificationAck>;

// Reports a chat line.
struct Report {
  Text gameCode;  // of the reported player
  Text message;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::gameCode>("GC"),
      Field<&T::message>("MSG"));
};
using ReportMessage = Message<Report>;

using LobbyChatRecords = Records<
    LobbyChatMessage,
    SendLobbyChatMessage,
    LobbyChatReceived,
    FetchLobbyChatAck,
    LobbyChatInfo,
    LobbyChatInfoPayload,
    LobbyChatUserPref,
    LobbyChatUserPrefPayload,
    LobbyChatDisableNotification,
    LobbyChatMuteUserAck,
    LobbyChatMuteUserAckMessage,
    LobbyChatDisableNotificationAck,
    LobbyChatDisableNotificationAckMessage,
    Report,
    ReportMessage>;

}  // namespace wire
