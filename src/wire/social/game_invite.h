#pragma once

#include "wire/message.h"
#include "wire/table/game_enums.h"

namespace wire {

// Calls a friend or the whole club to the player's table.
struct GameInvite {
  Text type;  // "game-invite" or "club-game-invite"
  Text clubCode;
  Text fbid;
  Text synergyScore;
  Text synergyRank;

  static constexpr auto wire = Fields(
      Field<&GameInvite::type>("TY"),
      Field<&GameInvite::clubCode>("CLC"),
      Field<&GameInvite::fbid>(),
      Field<&GameInvite::synergyScore>("SSC"),
      Field<&GameInvite::synergyRank>("SRK"));
};
using GameInviteMessage = Message<GameInvite>;

// An invitation to a table, as the invited player receives it.
struct Invite {
  int64_t id = 0;
  int64_t expiry = 0;  // Unix time
  int32_t roomCost = 0;
  GameMode gameMode = GameMode::None;
  GameType gameType = GameType::None;
  RoomType roomType = RoomType::None;
  Text roomId;
  Text name;
  Text avatarId;
  Text userId;

  static constexpr auto wire = Fields(
      Field<&Invite::id>("ID"),
      Field<&Invite::expiry>("EX"),
      Field<&Invite::roomCost>("RC"),
      Field<&Invite::gameMode>("GM"),
      Field<&Invite::gameType>("GT"),
      Field<&Invite::roomType>("RT"),
      Field<&Invite::roomId>("RI"),
      Field<&Invite::name>("NM"),
      Field<&Invite::avatarId>("AV"),
      Field<&Invite::userId>("UI"));
};
using InviteMessage = Message<Invite>;

using GameInviteRecords = Records<GameInvite, GameInviteMessage, Invite, InviteMessage>;

}  // namespace wire
