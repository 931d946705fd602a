#pragma once

#include "wire/competitions/big_bet.h"
#include "wire/table/player_info.h"

namespace wire {

// Asks for a seat.
struct RoomJoin {
  int32_t roomCost = 0;
  GameMode gameMode = GameMode::None;
  GameType gameType = GameType::None;
  RoomType roomType = RoomType::None;
  MatchType matchType = MatchType::None;
  WinType winType = WinType::Win;
  Text roomId;  // or the code of a private game
  bool teamUp = false;
  Text lbEventId;
  Text bigBetId;
  bool isOnlineStatusDisabled = false;
  bool againstBot = false;
  bool undoAdWatched = false;
  int32_t undoAdCohort = 0;

  static constexpr auto wire = Fields(
      Field<&RoomJoin::roomCost>("RC"),
      Field<&RoomJoin::gameMode>("GM"),
      Field<&RoomJoin::gameType>("GT"),
      Field<&RoomJoin::roomType>("RT"),
      Field<&RoomJoin::matchType>("MT"),
      Field<&RoomJoin::winType>("WT"),
      Field<&RoomJoin::roomId>("RI"),
      Field<&RoomJoin::teamUp>("TU"),
      Field<&RoomJoin::lbEventId>("LID"),
      Field<&RoomJoin::bigBetId>("BBID"),
      Field<&RoomJoin::isOnlineStatusDisabled>("OS"),
      Field<&RoomJoin::againstBot>("AB"),
      Field<&RoomJoin::undoAdWatched>("UAW"),
      Field<&RoomJoin::undoAdCohort>("FUCO"));
};
using RoomJoinMessage = Message<RoomJoin>;

// The seat, or why there is none.
struct RoomJoinAck {
  int32_t errorCode = 0;  // 0 when the seat was taken
  Text errorMessage;
  int64_t coins = 0;
  int64_t gems = 0;
  int32_t roomCost = 0;
  Text roomId;
  Text tournamentId;
  List<Box<PlayerInfo>> players;
  GameMode gameMode = GameMode::None;
  GameType gameType = GameType::None;
  RoomType roomType = RoomType::None;
  MatchType matchType = MatchType::None;
  WinType winType = WinType::Win;
  Text lbEventId;
  bool teamUp = false;
  List<int32_t> undoCost;
  int32_t nextUndoCost = 0;
  int32_t maxUndoCost = 0;         // how many paid undos the table allows
  int32_t tournStartTimeLeft = 0;  // seconds, like the two that follow
  int32_t tournEndTimeLeft = 0;
  int32_t tournInterval = 0;
  float lbEventPlayDur = 0;  // seconds, like the next
  float lbEventMaxDur = 0;
  Text bigBetId;
  List<Box<BigBetInfo>> bigBetInfo;  // only with error 9
  Text voiceChannelId;
  Text vxLoginToken;
  Text vxChannelToken;
  bool freeUndoAvailable = false;
  bool freeUndoAdWatched = false;

  static constexpr auto wire = Fields(
      Field<&RoomJoinAck::errorCode>("ER"),
      Field<&RoomJoinAck::errorMessage>("EM"),
      Field<&RoomJoinAck::coins>("CO"),
      Field<&RoomJoinAck::gems>("GMS"),
      Field<&RoomJoinAck::roomCost>("RC"),
      Field<&RoomJoinAck::roomId>("RI"),
      Field<&RoomJoinAck::tournamentId>("TI"),
      Field<&RoomJoinAck::players>("PL"),
      Field<&RoomJoinAck::gameMode>("GM"),
      Field<&RoomJoinAck::gameType>("GT"),
      Field<&RoomJoinAck::roomType>("RT"),
      Field<&RoomJoinAck::matchType>("MT"),
      Field<&RoomJoinAck::winType>("WT"),
      Field<&RoomJoinAck::lbEventId>("LID"),
      Field<&RoomJoinAck::teamUp>("TU"),
      Field<&RoomJoinAck::undoCost>("UC"),
      Field<&RoomJoinAck::nextUndoCost>("NUC"),
      Field<&RoomJoinAck::maxUndoCost>("MUC"),
      Field<&RoomJoinAck::tournStartTimeLeft>("TSTL"),
      Field<&RoomJoinAck::tournEndTimeLeft>("TETL"),
      Field<&RoomJoinAck::tournInterval>("TIN"),
      Field<&RoomJoinAck::lbEventPlayDur>("PDU"),
      Field<&RoomJoinAck::lbEventMaxDur>("MDU"),
      Field<&RoomJoinAck::bigBetId>("BBID"),
      Field<&RoomJoinAck::bigBetInfo>("BBI"),
      Field<&RoomJoinAck::voiceChannelId>("VCID"),
      Field<&RoomJoinAck::vxLoginToken>("VXL"),
      Field<&RoomJoinAck::vxChannelToken>("VXC"),
      Field<&RoomJoinAck::freeUndoAvailable>("FUA"),
      Field<&RoomJoinAck::freeUndoAdWatched>("FUAW"));
};
using RoomJoinAckMessage = Message<RoomJoinAck>;

// Seats a finalist at the final table, unasked.
struct TournFinalsJoin : RoomJoinAck {};
using TournFinalsJoinMessage = Message<TournFinalsJoin>;

// The balances after a purchase at the table. An envelope of its own that travels inside another.
struct RoomPurchaseAck : YRMessage {
  int32_t coins = 0;
  int32_t gems = 0;

  static constexpr auto wire = Fields(
      Field<&RoomPurchaseAck::coins>("CO"),
      Field<&RoomPurchaseAck::gems>("GM"),
      Base<YRMessage>());
};
using RoomPurchaseAckMessage = Message<RoomPurchaseAck>;

using RoomJoinRecords = Records<
    RoomJoin,
    RoomJoinMessage,
    RoomJoinAck,
    RoomJoinAckMessage,
    TournFinalsJoin,
    TournFinalsJoinMessage,
    RoomPurchaseAck,
    RoomPurchaseAckMessage>;

}  // namespace wire
