#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "server/season.h"
#include "wire/types.h"

namespace server {

// Somebody who has no account and never connects, but fills a league, an event, a club or a seat
// besides the players of this server. Everything about them follows from the seed.
struct Rival {
  uint32_t seed = 0;
  wire::Text userId;  // also their game code
  wire::Text name;
  wire::Text avatarId;
  wire::Text countryCode;
  int32_t level = 1;
  int32_t xp = 0;
  int32_t gamesPlayed = 0;
  int32_t gamesWon = 0;

  // What they have won in the season so far. It grows game by game; the strongest end near `best`.
  int64_t Score(const Season& season, int64_t best) const;
};

Rival MakeRival(uint32_t seed);
// Those who belong to something: the same ones for the same name.
std::vector<Rival> RivalsOf(std::string_view name, int count);
// None when that is the id of nobody, or of a player.
std::optional<Rival> FindRival(std::string_view userId);

}  // namespace server
