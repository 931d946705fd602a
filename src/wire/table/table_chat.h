#pragma once

#include "wire/message.h"

namespace wire {

// A line of text at the table.
struct Chat {
  int32_t activeIndex = 0;
  Text message;
  int32_t targetIndex = 0;  // -1 for the whole table

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::activeIndex>("AI"),
      Field<&T::message>("MS"),
      Field<&T::targetIndex>("TI"));
};
using ChatMessage = Message<Chat>;

// An emoji from a seat or from the audience.
struct Emoji {
  int32_t activeIndex = 0;  // -1 from a spectator
  int32_t emoji = 0;
  Text spectatorId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::activeIndex>("AI"),
      Field<&T::emoji>("EM"),
      Field<&T::spectatorId>("SI"));
};
using EmojiMessage = Message<Emoji>;

// An animated gift from one seat to another.
struct GiftPayload {
  int32_t receiver = 0;
  int32_t sender = 0;
  Text giftId;
  bool sendAll = false;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::receiver>("R"),
      Field<&T::sender>("S"),
      Field<&T::giftId>("G"),
      Field<&T::sendAll>("A"));
};
using GiftMessage = Message<GiftPayload>;

using TableChatRecords = Records<Chat, ChatMessage, Emoji, EmojiMessage, GiftPayload, GiftMessage>;

}  // namespace wire
