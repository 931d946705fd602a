#pragma once

#include <cstdint>
#include <string>

namespace game {

// What the profile card shows of a player.
struct ProfileModalData {
  std::string profileName;
  int32_t xp = 0;
  int32_t gamesWon = 0;  // of all modes that count wins
  int32_t gamesPlayed = 0;
  float winRate = 0;  // per cent
  int32_t winStreak = 0;
  int32_t twoPlayerWins = 0;
  int32_t fourPlayerWins = 0;
  int32_t teamWins = 0;
  int64_t currentGold = 0;
  std::string avatarId;
  std::string profilePicURL;  // goes before the avatar
  std::string countryCode;
  int32_t privateGameWins = 0;
  int32_t killCount = 0;
  int32_t titanBadge = 0;
  int32_t tournamentWon = 0;
  bool canEdit = false;  // the player's own card
  std::string gameCode;
  int32_t index = 0;  // the seat, for a player at the table
  std::string fbid;
  std::string userId;
  bool canAddBuddy = false;
  bool canRemoveBuddy = false;
  std::string clubName;  // empty outside a club
  int32_t badgeID = 0;
  int32_t designation = 0;
  int32_t clubPoints = 0;
};

}  // namespace game
