#pragma once

#include "wire/message.h"

namespace wire {

// Asks for the statistics of another player at the table or in the tournament.
struct GetPlayerStat {
  int32_t index = 0;

  static constexpr auto wire = Fields(
      Field<&GetPlayerStat::index>("IN"));
};
using GetPlayerStatMessage = Message<GetPlayerStat>;

// The statistics of a player.
struct PlayerStat {
  Text name;
  Text avatarId;
  Text profilePicUrl;
  int32_t index = 0;
  int32_t xp = 0;
  int64_t coins = 0;
  Text gameCode;
  Text countryCode;
  int32_t killCount = 0;
  int32_t gamesPlayed = 0;
  int32_t twoGamesWon = 0;
  int32_t fourGamesWon = 0;
  int32_t teamGamesWon = 0;
  int32_t privateGamesWon = 0;
  int32_t gamesWon = 0;
  int32_t winStreak = 0;
  int32_t titanBadge = 0;
  int32_t tournamentsWon = 0;
  Text clubName;
  int32_t badgeID = 0;
  int32_t designation = 0;  // role in the club

  static constexpr auto wire = Fields(
      Field<&PlayerStat::name>("NM"),
      Field<&PlayerStat::avatarId>("AV"),
      Field<&PlayerStat::profilePicUrl>("PUL"),
      Field<&PlayerStat::index>("IN"),
      Field<&PlayerStat::xp>("XP"),
      Field<&PlayerStat::coins>("CO"),
      Field<&PlayerStat::gameCode>("GC"),
      Field<&PlayerStat::countryCode>("CC"),
      Field<&PlayerStat::killCount>("KC"),
      Field<&PlayerStat::gamesPlayed>("GP"),
      Field<&PlayerStat::twoGamesWon>("2GW"),
      Field<&PlayerStat::fourGamesWon>("4GW"),
      Field<&PlayerStat::teamGamesWon>("TGW"),
      Field<&PlayerStat::privateGamesWon>("PGW"),
      Field<&PlayerStat::gamesWon>("GW"),
      Field<&PlayerStat::winStreak>("WS"),
      Field<&PlayerStat::titanBadge>("TB"),
      Field<&PlayerStat::tournamentsWon>("TW"),
      Field<&PlayerStat::clubName>("CN"),
      Field<&PlayerStat::badgeID>("BID"),
      Field<&PlayerStat::designation>("DSG"));
};
using PlayerStatMessage = Message<PlayerStat>;

using PlayerStatRecords = Records<
    GetPlayerStat,
    GetPlayerStatMessage,
    PlayerStat,
    PlayerStatMessage>;

}  // namespace wire
