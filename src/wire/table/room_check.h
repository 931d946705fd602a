#pragma once

#include "wire/table/game_result.h"
#include "wire/table/player_info.h"
#include "wire/table/spectator.h"

namespace wire {

// Asks for a table that the client lost track of.
struct RoomCheck {
  int32_t roomCost = 0;
  GameMode gameMode = GameMode::None;
  GameType gameType = GameType::None;
  RoomType roomType = RoomType::None;
  MatchType matchType = MatchType::None;
  WinType winType = WinType::Win;
  Text roomId;
  Text tournamentId;

  static constexpr auto wire = Fields(
      Field<&RoomCheck::roomCost>("RC"),
      Field<&RoomCheck::gameMode>("GM"),
      Field<&RoomCheck::gameType>("GT"),
      Field<&RoomCheck::roomType>("RT"),
      Field<&RoomCheck::matchType>("MT"),
      Field<&RoomCheck::winType>("WT"),
      Field<&RoomCheck::roomId>("RI"),
      Field<&RoomCheck::tournamentId>("TI"));
};
using RoomCheckMessage = Message<RoomCheck>;

// The whole state of a table.
struct RoomCheckAck {
  int32_t errorCode = 0;
  Text errorMessage;
  int64_t coins = 0;
  int64_t gems = 0;
  int32_t roomCost = 0;
  Text roomId;
  List<Text> RoomIndToId;  // qualifier rooms 0 to 3, then the final
  List<Box<PlayerInfo>> players;
  GameMode gameMode = GameMode::None;
  GameType gameType = GameType::None;
  RoomType roomType = RoomType::None;
  MatchType matchType = MatchType::None;
  WinType winType = WinType::Win;
  int32_t activeIndex = 0;
  float timeLeft = 0;  // seconds of the turn; 0 when none is running
  GameState gameState = GameState::InActive;
  TournamentState tournamentState = TournamentState::None;
  float turnTime = 0;  // seconds
  int32_t playerCount = 0;
  Box<GameEnd> gameEnd;  // when the game is over
  List<int32_t> undoCost;
  int32_t nextUndoCost = 0;
  int32_t maxUndoCost = 0;  // how many paid undos the table allows
  bool undoDisabled = false;
  bool teamUp = false;
  List<Box<Spectator>> spectators;
  bool isSpectator = false;
  int32_t spectatorRoomIndex = 0;
  Text lbEventId;
  Text bigBetId;
  Text voiceChannelId;
  Text vxLoginToken;
  Text vxChannelToken;
  OrderedMap<Text, int32_t> specialEventAmmo;
  bool freeUndoAvailable = false;
  bool freeUndoAdWatched = false;

  static constexpr auto wire = Fields(
      Field<&RoomCheckAck::errorCode>("ER"),
      Field<&RoomCheckAck::errorMessage>("EM"),
      Field<&RoomCheckAck::coins>("CO"),
      Field<&RoomCheckAck::gems>("GMS"),
      Field<&RoomCheckAck::roomCost>("RC"),
      Field<&RoomCheckAck::roomId>("RI"),
      Field<&RoomCheckAck::RoomIndToId>("RII"),
      Field<&RoomCheckAck::players>("PL"),
      Field<&RoomCheckAck::gameMode>("GM"),
      Field<&RoomCheckAck::gameType>("GT"),
      Field<&RoomCheckAck::roomType>("RT"),
      Field<&RoomCheckAck::matchType>("MT"),
      Field<&RoomCheckAck::winType>("WT"),
      Field<&RoomCheckAck::activeIndex>("AI"),
      Field<&RoomCheckAck::timeLeft>("TL"),
      Field<&RoomCheckAck::gameState>("GS"),
      Field<&RoomCheckAck::tournamentState>("TS"),
      Field<&RoomCheckAck::turnTime>("TT"),
      Field<&RoomCheckAck::playerCount>("PC"),
      Field<&RoomCheckAck::gameEnd>("GE"),
      Field<&RoomCheckAck::undoCost>("UC"),
      Field<&RoomCheckAck::nextUndoCost>("NUC"),
      Field<&RoomCheckAck::maxUndoCost>("MUC"),
      Field<&RoomCheckAck::undoDisabled>("UND"),
      Field<&RoomCheckAck::teamUp>("TU"),
      Field<&RoomCheckAck::spectators>("S"),
      Field<&RoomCheckAck::isSpectator>("IS"),
      Field<&RoomCheckAck::spectatorRoomIndex>("SRI"),
      Field<&RoomCheckAck::lbEventId>("LID"),
      Field<&RoomCheckAck::bigBetId>("BBID"),
      Field<&RoomCheckAck::voiceChannelId>("VCID"),
      Field<&RoomCheckAck::vxLoginToken>("VXL"),
      Field<&RoomCheckAck::vxChannelToken>("VXC"),
      Field<&RoomCheckAck::specialEventAmmo>("AM"),
      Field<&RoomCheckAck::freeUndoAvailable>("FUA"),
      Field<&RoomCheckAck::freeUndoAdWatched>("FUAW"));
};
using RoomCheckAckMessage = Message<RoomCheckAck>;

using RoomCheckRecords = Records<RoomCheck, RoomCheckMessage, RoomCheckAck, RoomCheckAckMessage>;

}  // namespace wire
