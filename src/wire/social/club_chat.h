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

  static constexpr auto wire = Fields(
      Field<&ClubPlayerInfo::team>("TM"),
      Field<&ClubPlayerInfo::clubName>("CN"),
      Field<&ClubPlayerInfo::badgeID>("BID"),
      Field<&ClubPlayerInfo::coinsWon>("CO"),
      Field<&ClubPlayerInfo::name>("NM"),
      Field<&ClubPlayerInfo::Rank>("RK"));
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

  static constexpr auto wire = Fields(
      Field<&ClubChatMessage::type>("TY"),
      Field<&ClubChatMessage::name>("NM"),
      Field<&ClubChatMessage::userID>("UI"),
      Field<&ClubChatMessage::gameCode>("GC"),
      Field<&ClubChatMessage::Text>("MSG"),
      Field<&ClubChatMessage::count>("CO"),
      Field<&ClubChatMessage::maxAmt>("MA"),
      Field<&ClubChatMessage::diceID>("DI"),
      Field<&ClubChatMessage::faceID>("FI"),
      Field<&ClubChatMessage::Sequence>("SQ"),
      Field<&ClubChatMessage::donors>("DO"),
      Field<&ClubChatMessage::expiry>("EXP"),
      Field<&ClubChatMessage::chatType>("CTY"),
      Field<&ClubChatMessage::gameMode>("GM"),
      Field<&ClubChatMessage::gameType>("GT"),
      Field<&ClubChatMessage::roomType>("RT"),
      Field<&ClubChatMessage::roomID>("RI"),
      Field<&ClubChatMessage::roomCost>("RC"),
      Field<&ClubChatMessage::result>("RS"));
};
using PostChatMessageAck = Message<ClubChatMessage>;

// Posts a line to a channel.
struct PostChat {
  Text channelCode;
  Box<ClubChatMessage> data;
  ChatType type = ChatType::CLUB;

  static constexpr auto wire = Fields(
      Field<&PostChat::channelCode>("CLC"),
      Field<&PostChat::data>("MSG"),
      Field<&PostChat::type>("TY"));
};
using PostChatMessage = Message<PostChat>;

// Asks for earlier lines of a channel.
struct FetchChats {
  Text channelCode;
  Text gameCode;
  int32_t offset = 0;  // lines that the client already holds
  ChatType type = ChatType::CLUB;

  static constexpr auto wire = Fields(
      Field<&FetchChats::channelCode>("CLC"),
      Field<&FetchChats::gameCode>("GC"),
      Field<&FetchChats::offset>("OF"),
      Field<&FetchChats::type>("TY"));
};
using FetchChatsMessage = Message<FetchChats>;

// A page of earlier lines.
struct FetchChatsAck {
  List<Box<ClubChatMessage>> list;
  Text error;  // "3": there are no more
  ChatType type = ChatType::CLUB;

  static constexpr auto wire = Fields(
      Field<&FetchChatsAck::list>("LI"),
      Field<&FetchChatsAck::error>("ER"),
      Field<&FetchChatsAck::type>("TY"));
};
using FetchChatsMessageAck = Message<FetchChatsAck>;

// Names a channel.
struct SubscribeUser {
  Text channelCode;

  static constexpr auto wire = Fields(
      Field<&SubscribeUser::channelCode>("CLC"));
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
