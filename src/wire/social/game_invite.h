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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::type>("TY"),
      Field<&T::clubCode>("CLC"),
      Field<&T::fbid>(),
      Field<&T::synergyScore>("SSC"),
      Field<&T::synergyRank>("SRK"));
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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::id>("ID"),
      Field<&T::expiry>("EX"),
      Field<&T::roomCost>("RC"),
      Field<&T::gameMode>("GM"),
      Field<&T::gameType>("GT"),
      Field<&T::roomType>("RT"),
      Field<&T::roomId>("RI"),
      Field<&T::name>("NM"),
      Field<&T::avatarId>("AV"),
      Field<&T::userId>("UI"));
};
using InviteMessage = Message<Invite>;

using GameInviteRecords = Records<GameInvite, GameInviteMessage, Invite, InviteMessage>;

}  // namespace wire
