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
  // Experience for a capture and for a goal.
  static constexpr int KillXp = 2, GoalXp = 4;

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
  // Which of the numbers for a bet the winner's club gets; -1 where it gets none.
  int ClubPointsEntry() const;
  bool IsModeAllowedForFreeUndo(std::span<const GameMode> allowedModes) const;

  // A saved game keeps all of it under the members' names, in this order.
  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::gameMode>(), Field<&T::gameType>(), Field<&T::roomType>(), Field<&T::matchType>(),
      Field<&T::winType>(), Field<&T::lbEventId>(), Field<&T::againstAI>(), Field<&T::numOfAI>(),
      Field<&T::teamup>(), Field<&T::roomCost>(), Field<&T::roomId>(), Field<&T::playerCount>(),
      Field<&T::inviteFbid>(), Field<&T::isRemoteGame>(), Field<&T::playerNames>(),
      Field<&T::offlineColorIndex>(), Field<&T::isSpectator>(), Field<&T::bigBetId>(),
      Field<&T::againstBot>(), Field<&T::voiceChannelId>(), Field<&T::vxLoginToken>(),
      Field<&T::vxChannelToken>(), Field<&T::synergyRank>(), Field<&T::synergyScore>(),
      Field<&T::freeUndoAdWatched>(), Field<&T::secondFreeUndoAdWatched>());
};

using wire::RoomNameTag;

}  // namespace rules
