#pragma once

#include "wire/message.h"

namespace wire {

// Uses the player's first spin.
struct UseSpin {
  Text fbid;
  Text info;  // the entry as the server made it

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::fbid>(),
      Field<&T::info>("IF"));
};
using UseSpinMessage = Message<UseSpin>;

// The result of a spin.
struct UseSpinAck {
  int32_t errorCode = 0;
  Text errorMessage;
  List<Text> spins;   // on an error: the spins that the player has
  int32_t index = 0;  // segment of the wheel
  int64_t coins = 0;  // balance
  int64_t gems = 0;   // balance

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("EC"),
      Field<&T::errorMessage>("EM"),
      Field<&T::spins>("SP"),
      Field<&T::index>("IN"),
      Field<&T::coins>("CO"),
      Field<&T::gems>("GM"));
};
using UseSpinAckMessage = Message<UseSpinAck>;

// Gives each of the friends a spin.
struct SendSpin {
  Text fbid;
  List<Text> friends;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::fbid>(),
      Field<&T::friends>("FR"));
};
using SendSpinMessage = Message<SendSpin>;

using SpinRecords = Records<
    UseSpin,
    UseSpinMessage,
    UseSpinAck,
    UseSpinAckMessage,
    SendSpin,
    SendSpinMessage>;

}  // namespace wire
