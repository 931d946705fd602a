/*
 * Carries a request for one player's statistics and the answer to it. The request names the player
 * by index alone, and the answer repeats an index under the same key, IN, next to the profile,
 * club and win counts. Both records are plain data with a list that ties members to short keys,
 * and each has a Message alias.
 */
#pragma once

#include "wire/message.h"

namespace wire {

// Asks for the statistics of another player at the table or in the tournament.
struct GetPlayerStat {
  // The only thing that names the player: there is no id or game code in the request.
  int32_t index = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::index>("IN"));
};
using GetPlayerStatMessage = Message<GetPlayerStat>;

// The statistics of a player.
struct PlayerStat {
  Text name;
  Text avatarId;
  Text profilePicUrl;
  int32_t index = 0;
  int32_t xp = 0;
  // 64 bits wide, unlike the counts around it, so code that copies it into an int32_t can lose the
  // upper part.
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

  // Keys are unique within this list but not across records: GC is gameCode here, while in
  // PlayerInfo GC is goalCount and gameCode is GAC.
  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::name>("NM"),
      Field<&T::avatarId>("AV"),
      Field<&T::profilePicUrl>("PUL"),
      Field<&T::index>("IN"),
      Field<&T::xp>("XP"),
      Field<&T::coins>("CO"),
      Field<&T::gameCode>("GC"),
      Field<&T::countryCode>("CC"),
      Field<&T::killCount>("KC"),
      Field<&T::gamesPlayed>("GP"),
      Field<&T::twoGamesWon>("2GW"),
      Field<&T::fourGamesWon>("4GW"),
      Field<&T::teamGamesWon>("TGW"),
      Field<&T::privateGamesWon>("PGW"),
      Field<&T::gamesWon>("GW"),
      Field<&T::winStreak>("WS"),
      Field<&T::titanBadge>("TB"),
      Field<&T::tournamentsWon>("TW"),
      Field<&T::clubName>("CN"),
      Field<&T::badgeID>("BID"),
      Field<&T::designation>("DSG"));
};
using PlayerStatMessage = Message<PlayerStat>;

using PlayerStatRecords = Records<
    GetPlayerStat,
    GetPlayerStatMessage,
    PlayerStat,
    PlayerStatMessage>;

}  // namespace wire
