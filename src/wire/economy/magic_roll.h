#pragma once

#include "wire/message.h"

namespace wire {

// Uses the player's first magic roll.
struct UseMagicRoll {
  Text fbid;
  Text info;  // the entry as the server made it

  static constexpr auto wire = Fields(
      Field<&UseMagicRoll::fbid>(),
      Field<&UseMagicRoll::info>("IF"));
};
using UseMagicRollMessage = Message<UseMagicRoll>;

// The result of a magic roll.
struct UseMagicRollAck {
  int32_t errorCode = 0;
  Text errorMessage;
  List<Text> magicRolls;    // on an error: the rolls that the player has
  List<int32_t> rolledVal;  // three dice, 0 while not rolled
  int32_t rewType = 0;      // key of the reward, or 0
  int32_t gems = 0;         // balance

  static constexpr auto wire = Fields(
      Field<&UseMagicRollAck::errorCode>("EC"),
      Field<&UseMagicRollAck::errorMessage>("EM"),
      Field<&UseMagicRollAck::magicRolls>("MR"),
      Field<&UseMagicRollAck::rolledVal>("RV"),
      Field<&UseMagicRollAck::rewType>("RT"),
      Field<&UseMagicRollAck::gems>("GM"));
};
using UseMagicRollAckMessage = Message<UseMagicRollAck>;

// Gives each of the friends a magic roll.
struct SendMagicRoll {
  Text fbid;
  List<Text> friends;

  static constexpr auto wire = Fields(
      Field<&SendMagicRoll::fbid>(),
      Field<&SendMagicRoll::friends>("FR"));
};
using SendMagicRollMessage = Message<SendMagicRoll>;

// A magic roll that a friend has given.
struct ReceiveMagicRoll {
  Text sender;  // the new entry; the sender's id stands before the first ":"

  static constexpr auto wire = Fields(
      Field<&ReceiveMagicRoll::sender>("S"));
};
using ReceiveMagicRollMessage = Message<ReceiveMagicRoll>;

using MagicRollRecords = Records<
    UseMagicRoll,
    UseMagicRollMessage,
    UseMagicRollAck,
    UseMagicRollAckMessage,
    SendMagicRoll,
    SendMagicRollMessage,
    ReceiveMagicRoll,
    ReceiveMagicRollMessage>;

}  // namespace wire
