#pragma once

#include <span>
#include <string_view>

#include "rules/records.h"
#include "wire/record.h"
#include "wire/table/room_name.h"

namespace rules {

using wire::Field;
using wire::Fields;
using wire::List;
using wire::Text;

// The request for one game: what is played, for how much, by whom and where.
struct GameConfiguration {
  GameMode gameMode = GameMode::None;
  GameType gameType = GameType::None;
  RoomType roomType = RoomType::None;
  MatchType matchType = MatchType::None;
  WinType winType = WinType::Win;
  Text lbEventId;
  bool againstAI = false;
  int32_t numOfAI = 0;
  bool teamup = false;
  int32_t roomCost = 0;
  Text roomId;
  int32_t playerCount = 0;
  Text inviteFbid = "";
  bool isRemoteGame = false;
  List<Text> playerNames;
  int32_t offlineColorIndex = 0;
  bool isSpectator = false;
  Text bigBetId;
  bool againstBot = false;
  Text voiceChannelId;
  Text vxLoginToken;
  Text vxChannelToken;
  Text synergyRank;
  Text synergyScore;
  bool freeUndoAdWatched = false;
  bool secondFreeUndoAdWatched = false;

  // Seats of the game: `playerCount` when it is set, else what the mode says.
  int PlayerCount() const;
  int GetNumDices() const;
  // Two teams of partners who sit opposite each other.
  bool IsTeamup() const;
  // Coins that a seat of this final rank wins.
  int64_t WinAmount(int rank) const;
  bool IsModeAllowedForFreeUndo(std::span<const GameMode> allowedModes) const;

  // A saved game keeps all of it under the members' names, in this order.
  static constexpr auto wire = Fields(
      Field<&GameConfiguration::gameMode>(), Field<&GameConfiguration::gameType>(),
      Field<&GameConfiguration::roomType>(), Field<&GameConfiguration::matchType>(),
      Field<&GameConfiguration::winType>(), Field<&GameConfiguration::lbEventId>(),
      Field<&GameConfiguration::againstAI>(), Field<&GameConfiguration::numOfAI>(),
      Field<&GameConfiguration::teamup>(), Field<&GameConfiguration::roomCost>(),
      Field<&GameConfiguration::roomId>(), Field<&GameConfiguration::playerCount>(),
      Field<&GameConfiguration::inviteFbid>(), Field<&GameConfiguration::isRemoteGame>(),
      Field<&GameConfiguration::playerNames>(), Field<&GameConfiguration::offlineColorIndex>(),
      Field<&GameConfiguration::isSpectator>(), Field<&GameConfiguration::bigBetId>(),
      Field<&GameConfiguration::againstBot>(), Field<&GameConfiguration::voiceChannelId>(),
      Field<&GameConfiguration::vxLoginToken>(), Field<&GameConfiguration::vxChannelToken>(),
      Field<&GameConfiguration::synergyRank>(), Field<&GameConfiguration::synergyScore>(),
      Field<&GameConfiguration::freeUndoAdWatched>(),
      Field<&GameConfiguration::secondFreeUndoAdWatched>());
};

using wire::RoomNameTag;

}  // namespace rules
