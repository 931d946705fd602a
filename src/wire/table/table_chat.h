#pragma once

#include "wire/message.h"

namespace wire {

// A line of text at the table.
struct Chat {
  int32_t activeIndex = 0;
  Text message;
  int32_t targetIndex = 0;  // -1 for the whole table

  static constexpr auto wire = Fields(
      Field<&Chat::activeIndex>("AI"),
      Field<&Chat::message>("MS"),
      Field<&Chat::targetIndex>("TI"));
};
using ChatMessage = Message<Chat>;

// An emoji from a seat or from the audience.
struct Emoji {
  int32_t activeIndex = 0;  // -1 from a spectator
  int32_t emoji = 0;
  Text spectatorId;

  static constexpr auto wire = Fields(
      Field<&Emoji::activeIndex>("AI"),
      Field<&Emoji::emoji>("EM"),
      Field<&Emoji::spectatorId>("SI"));
};
using EmojiMessage = Message<Emoji>;

// An animated gift from one seat to another.
struct GiftPayload {
  int32_t receiver = 0;
  int32_t sender = 0;
  Text giftId;
  bool sendAll = false;

  static constexpr auto wire = Fields(
      Field<&GiftPayload::receiver>("R"),
      Field<&GiftPayload::sender>("S"),
      Field<&GiftPayload::giftId>("G"),
      Field<&GiftPayload::sendAll>("A"));
};
using GiftMessage = Message<GiftPayload>;

using TableChatRecords = Records<Chat, ChatMessage, Emoji, EmojiMessage, GiftPayload, GiftMessage>;

}  // namespace wire
