#pragma once

#include <algorithm>

#include "wire/account/user_payload.h"
#include "wire/table/player_info.h"
#include "wire/table/player_stat.h"

namespace server {

// Players as others at the table see them. Their index is left to fill in.
wire::PlayerInfo SeatOf(const wire::UserPayload& user);
wire::PlayerStat StatOf(const wire::UserPayload& user);

// The games of a player, for any record that shows them to others.
template <class Record>
void ShowGames(const wire::UserPayload& user, Record& record) {
  record.xp = user.xp;
  record.coins = user.coins;
  record.titanBadge = user.titanBadge;
  record.tournamentsWon = user.tournamentsWon;
  if (!user.gameStat) return;
  record.killCount = user.gameStat->killCount;
  record.gamesPlayed = user.gameStat->gamesPlayed;
  record.twoGamesWon = user.gameStat->twoGamesWon;
  record.fourGamesWon = user.gameStat->fourGamesWon;
  record.teamGamesWon = user.gameStat->teamGamesWon;
  record.privateGamesWon = user.gameStat->privateGamesWon;
  record.gamesWon = user.gameStat->gamesWon;
  record.winStreak = user.gameStat->winStreak;
}

// Somebody who fills an empty seat.
wire::PlayerStat MakeBot();
// The same, with a face that nobody else has there.
template <class Seats>
wire::PlayerStat MakeBot(const Seats& seats) {
  wire::PlayerStat bot = MakeBot();
  auto isAlike = [&](const auto& seat) { return seat && seat->player.avatarId == bot.avatarId; };
  while (std::ranges::any_of(seats, isAlike)) bot = MakeBot();
  return bot;
}
wire::PlayerInfo SeatOf(const wire::PlayerStat& bot);

}  // namespace server
