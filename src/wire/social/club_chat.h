#pragma once

#include "wire/message.h"
#include "wire/table/game_enums.h"

namespace wire {

// What a line of a club is.
enum class ChatMessageType : int32_t {
  Text = 1,
  Info = 2,
  RequestCoin = 3,
  RequestGem = 4,
  RequestDice = 5,
  Emoji = 6,
  GameInvite = 7,
  GameResult = 8,
  ClubOffer = 9,
};

enum class ChatType : int32_t {
  CLUB = 0,
  GAME = 1,
};

// One player's row of a game result.
struct ClubPlayerInfo {
  Text team;  // empty outside team games
  Text clubName;
  int32_t badgeID = 0;
  int32_t coinsWon = 0;
  Text name;
  int32_t Rank = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::team>("TM"),
      Field<&T::clubName>("CN"),
      Field<&T::badgeID>("BID"),
      Field<&T::coinsWon>("CO"),
      Field<&T::name>("NM"),
      Field<&T::Rank>("RK"));
};

// One line of the club feed or of the chat at a table.
struct ClubChatMessage {
  ChatMessageType type{};
  wire::Text name;
  wire::Text userID;
  wire::Text gameCode;
  wire::Text Text;     // what was written; an emoji's number; an offer's time stamp
  int32_t count = 0;   // donated so far
  int32_t maxAmt = 0;  // asked for
  wire::Text diceID;
  int32_t faceID = 0;  // 1 to 6
  int32_t Sequence = 0;
  List<wire::Text> donors;  // game codes
  wire::Text expiry;        // seconds left or Unix time, as text
  ChatType chatType = ChatType::CLUB;
  GameMode gameMode = GameMode::None;
  GameType gameType = GameType::None;
  RoomType roomType = RoomType::None;
  wire::Text roomID;  // of the table that an invite leads to
  int32_t roomCost = 0;
  List<Box<ClubPlayerInfo>> result;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::type>("TY"),
      Field<&T::name>("NM"),
      Field<&T::userID>("UI"),
      Field<&T::gameCode>("GC"),
      Field<&T::Text>("MSG"),
      Field<&T::count>("CO"),
      Field<&T::maxAmt>("MA"),
      Field<&T::diceID>("DI"),
      Field<&T::faceID>("FI"),
      Field<&T::Sequence>("SQ"),
      Field<&T::donors>("DO"),
      Field<&T::expiry>("EXP"),
      Field<&T::chatType>("CTY"),
      Field<&T::gameMode>("GM"),
      Field<&T::gameType>("GT"),
      Field<&T::roomType>("RT"),
      Field<&T::roomID>("RI"),
      Field<&T::roomCost>("RC"),
      Field<&T::result>("RS"));
};
using PostChatMessageAck = Message<ClubChatMessage>;

// Posts a line to a channel.
struct PostChat {
  Text channelCode;
  Box<ClubChatMessage> data;
  ChatType type = ChatType::CLUB;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::channelCode>("CLC"),
      Field<&T::data>("MSG"),
      Field<&T::type>("TY"));
};
using PostChatMessage = Message<PostChat>;

// Asks for earlier lines of a channel.
struct FetchChats {
  Text channelCode;
  Text gameCode;
  int32_t offset = 0;  // lines that the client already holds
  ChatType type = ChatType::CLUB;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::channelCode>("CLC"),
      Field<&T::gameCode>("GC"),
      Field<&T::offset>("OF"),
      Field<&T::type>("TY"));
};
using FetchChatsMessage = Message<FetchChats>;

// A page of earlier lines.
struct FetchChatsAck {
  List<Box<ClubChatMessage>> list;
  Text error;  // "3": there are no more
  ChatType type = ChatType::CLUB;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::list>("LI"),
      Field<&T::error>("ER"),
      Field<&T::type>("TY"));
};
using FetchChatsMessageAck = Message<FetchChatsAck>;

// Names a channel.
struct SubscribeUser {
  Text channelCode;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::channelCode>("CLC"));
};
using SubscribeUserMessage = Message<SubscribeUser>;
using UnSubscribeUserMessage = Message<SubscribeUser>;

using ClubChatRecords = Records<
    ClubPlayerInfo,
    ClubChatMessage,
    PostChatMessageAck,
    PostChat,
    PostChatMessage,
    FetchChats,
    FetchChatsMessage,
    FetchChatsAck,
    FetchChatsMessageAck,
    SubscribeUser,
    SubscribeUserMessage,
    UnSubscribeUserMessage>;

}  // namespace wire
