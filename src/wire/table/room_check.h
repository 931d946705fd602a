/*
 * Lets a client ask for a table again and get back everything needed to rebuild it. The request
 * describes the room by its cost, its kinds and its ids. The answer nests records from the other
 * table headers: the seats, the audience and, for a finished game, its result. One answer type
 * serves players and spectators alike, with isSpectator telling which of them the client is.
 */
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
  // This and the members above it use the same keys as in RoomJoin, so a lost table is described
  // in the terms in which a seat was asked for.
  Text roomId;
  Text tournamentId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::roomCost>("RC"),
      Field<&T::gameMode>("GM"),
      Field<&T::gameType>("GT"),
      Field<&T::roomType>("RT"),
      Field<&T::matchType>("MT"),
      Field<&T::winType>("WT"),
      Field<&T::roomId>("RI"),
      Field<&T::tournamentId>("TI"));
};
using RoomCheckMessage = Message<RoomCheck>;

// The whole state of a table.
struct RoomCheckAck {
  // Defaults to 0. Unlike RoomJoinAck, this record names no codes.
  int32_t errorCode = 0;
  Text errorMessage;
  int64_t coins = 0;
  int64_t gems = 0;
  int32_t roomCost = 0;
  Text roomId;
  // The position is the room index, so entry 0 is the first qualifier room and entry 4 is the
  // final.
  List<Text> RoomIndToId;  // qualifier rooms 0 to 3, then the final
  // Dice are held by each seat in here; the answer has no dice list of its own, unlike
  // AddSpectatorAck.
  List<Box<PlayerInfo>> players;
  GameMode gameMode = GameMode::None;
  GameType gameType = GameType::None;
  RoomType roomType = RoomType::None;
  MatchType matchType = MatchType::None;
  WinType winType = WinType::Win;
  int32_t activeIndex = 0;
  // What remains of the running turn, whereas turnTime below is the length of a turn. With a
  // turnTime of 20 and a timeLeft of 5, 15 seconds have gone by.
  float timeLeft = 0;  // seconds of the turn; 0 when none is running
  GameState gameState = GameState::InActive;
  TournamentState tournamentState = TournamentState::None;
  float turnTime = 0;  // seconds
  int32_t playerCount = 0;
  // The nested result has its own keys: RI is the roomId out here, but the roomIndex inside
  // GameEnd.
  Box<GameEnd> gameEnd;  // when the game is over
  // A list, while nextUndoCost is a single number. Its key UC also occurs inside each entry of
  // players, where it stands for that seat's undoCount.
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

  // Gems take the key GMS because GM already belongs to gameMode in this list. A new member needs
  // a Field line of its own here, with a key that the list does not use yet.
  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("ER"),
      Field<&T::errorMessage>("EM"),
      Field<&T::coins>("CO"),
      Field<&T::gems>("GMS"),
      Field<&T::roomCost>("RC"),
      Field<&T::roomId>("RI"),
      Field<&T::RoomIndToId>("RII"),
      Field<&T::players>("PL"),
      Field<&T::gameMode>("GM"),
      Field<&T::gameType>("GT"),
      Field<&T::roomType>("RT"),
      Field<&T::matchType>("MT"),
      Field<&T::winType>("WT"),
      Field<&T::activeIndex>("AI"),
      Field<&T::timeLeft>("TL"),
      Field<&T::gameState>("GS"),
      Field<&T::tournamentState>("TS"),
      Field<&T::turnTime>("TT"),
      Field<&T::playerCount>("PC"),
      Field<&T::gameEnd>("GE"),
      Field<&T::undoCost>("UC"),
      Field<&T::nextUndoCost>("NUC"),
      Field<&T::maxUndoCost>("MUC"),
      Field<&T::undoDisabled>("UND"),
      Field<&T::teamUp>("TU"),
      Field<&T::spectators>("S"),
      Field<&T::isSpectator>("IS"),
      Field<&T::spectatorRoomIndex>("SRI"),
      Field<&T::lbEventId>("LID"),
      Field<&T::bigBetId>("BBID"),
      Field<&T::voiceChannelId>("VCID"),
      Field<&T::vxLoginToken>("VXL"),
      Field<&T::vxChannelToken>("VXC"),
      Field<&T::specialEventAmmo>("AM"),
      Field<&T::freeUndoAvailable>("FUA"),
      Field<&T::freeUndoAdWatched>("FUAW"));
};
using RoomCheckAckMessage = Message<RoomCheckAck>;

using RoomCheckRecords = Records<RoomCheck, RoomCheckMessage, RoomCheckAck, RoomCheckAckMessage>;

}  // namespace wire
