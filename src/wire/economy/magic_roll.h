#pragma once

#include "wire/message.h"

namespace wire {

// Uses the player's first magic roll.
struct UseMagicRoll {
  Text fbid;
  Text info;  // the entry as the server made it

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::fbid>(),
      Field<&T::info>("IF"));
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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("EC"),
      Field<&T::errorMessage>("EM"),
      Field<&T::magicRolls>("MR"),
      Field<&T::rolledVal>("RV"),
      Field<&T::rewType>("RT"),
      Field<&T::gems>("GM"));
};
using UseMagicRollAckMessage = Message<UseMagicRollAck>;

// Gives each of the friends a magic roll.
struct SendMagicRoll {
  Text fbid;
  List<Text> friends;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::fbid>(),
      Field<&T::friends>("FR"));
};
using SendMagicRollMessage = Message<SendMagicRoll>;

// A magic roll that a friend has given.
struct ReceiveMagicRoll {
  Text sender;  // the new entry; the sender's id stands before the first ":"

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::sender>("S"));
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
