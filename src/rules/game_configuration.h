#pragma once

#include <span>
#include <string_view>

#include "rules/records.h"

namespace rules {

// The request for one game: what is played, for how much, by whom and where.
struct GameConfiguration {
  GameMode gameMode = GameMode::None;
  GameType gameType = GameType::None;
  RoomType roomType = RoomType::None;
  MatchType matchType = MatchType::None;
  WinType winType = WinType::Win;
  wire::Text lbEventId;
  bool againstAI = false;
  int32_t numOfAI = 0;
  bool teamup = false;
  int32_t roomCost = 0;
  wire::Text roomId;
  int32_t playerCount = 0;
  wire::Text inviteFbid = "";
  bool isRemoteGame = false;
  wire::List<wire::Text> playerNames;
  int32_t offlineColorIndex = 0;
  bool isSpectator = false;
  wire::Text bigBetId;
  bool againstBot = false;
  wire::Text voiceChannelId;
  wire::Text vxLoginToken;
  wire::Text vxChannelToken;
  wire::Text synergyRank;
  wire::Text synergyScore;
  bool freeUndoAdWatched = false;
  bool secondFreeUndoAdWatched = false;

  // Seats of the game: `playerCount` when it is set, else what the mode says.
  int PlayerCount() const;
  int GetNumDices() const;
  // Two teams of partners who sit opposite each other.
  bool IsTeamup() const;
  // Coins that a seat of this final rank wins.
  int64_t WinAmount(int rank) const;
  bool IsModeAllowedForFreeUndo(std::span<const int32_t> allowedModes) const;
};

// Locale tag of the room's name; empty for rooms that have none.
std::string_view RoomNameTag(RoomType roomType);

}  // namespace rules
