/*
 * Covers getting a seat: the request, the answer with the seats and terms of the table or an
 * error, the unasked seat in a tournament final, and the balances after a purchase.
 * TournFinalsJoin derives from the ordinary answer and adds nothing, so both carry the same
 * members and keys while remaining distinct message types. RoomPurchaseAck differs from the rest
 * by deriving from YRMessage and listing that base among its fields.
 */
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
  // One member serves both uses under the key RI; nothing in the record itself marks which of the
  // two it holds.
  Text roomId;  // or the code of a private game
  // A flag of its own beside gameMode, which has a Teamup value too; the record does not tie the
  // two together.
  bool teamUp = false;
  Text lbEventId;
  Text bigBetId;
  bool isOnlineStatusDisabled = false;
  bool againstBot = false;
  bool undoAdWatched = false;
  int32_t undoAdCohort = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::roomCost>("RC"),
      Field<&T::gameMode>("GM"),
      Field<&T::gameType>("GT"),
      Field<&T::roomType>("RT"),
      Field<&T::matchType>("MT"),
      Field<&T::winType>("WT"),
      Field<&T::roomId>("RI"),
      Field<&T::teamUp>("TU"),
      Field<&T::lbEventId>("LID"),
      Field<&T::bigBetId>("BBID"),
      Field<&T::isOnlineStatusDisabled>("OS"),
      Field<&T::againstBot>("AB"),
      Field<&T::undoAdWatched>("UAW"),
      Field<&T::undoAdCohort>("FUCO"));
};
using RoomJoinMessage = Message<RoomJoin>;

// The seat, or why there is none.
struct RoomJoinAck {
  // The numbers are what travels in errorCode, so they are written out and must stay put. 1 and 6
  // have no name here, and a new entry must not shift the ones after it.
  enum Error {
    kSeated = 0,
    kNoGold = 2,
    kUnknownCode = 3,
    kNoSpace = 4,
    kOther = 5,
    kNoEvent = 7,
    kEventOver = 8,
    kNoBigBet = 9
  };
  // Held as a plain integer, so a number without a name in Error can still be stored and compared.
  // The default is kSeated, so a record built for a refusal must set it explicitly.
  int32_t errorCode = kSeated;
  Text errorMessage;
  // Balances are 64 bits wide here but 32 bits in RoomPurchaseAck. Copying from there to here
  // loses nothing; the other way round, a value above 2147483647 does not fit.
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
  // A list under UC, while the UC inside each entry of players is that seat's undoCount.
  List<int32_t> undoCost;
  int32_t nextUndoCost = 0;
  int32_t maxUndoCost = 0;         // how many paid undos the table allows
  int32_t tournStartTimeLeft = 0;  // seconds, like the two that follow
  int32_t tournEndTimeLeft = 0;
  int32_t tournInterval = 0;
  float lbEventPlayDur = 0;  // seconds, like the next
  float lbEventMaxDur = 0;
  Text bigBetId;
  // Filled for one error code only, so expect it to be empty in other answers.
  List<Box<BigBetInfo>> bigBetInfo;  // as they are now, for kNoBigBet
  Text voiceChannelId;
  Text vxLoginToken;
  Text vxChannelToken;
  bool freeUndoAvailable = false;
  bool freeUndoAdWatched = false;

  // TournFinalsJoin inherits this template. It can be used with the derived type as T, since
  // &T::errorCode also finds members of a base, which is why the derived record needs no list of
  // its own.
  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("ER"),
      Field<&T::errorMessage>("EM"),
      Field<&T::coins>("CO"),
      Field<&T::gems>("GMS"),
      Field<&T::roomCost>("RC"),
      Field<&T::roomId>("RI"),
      Field<&T::tournamentId>("TI"),
      Field<&T::players>("PL"),
      Field<&T::gameMode>("GM"),
      Field<&T::gameType>("GT"),
      Field<&T::roomType>("RT"),
      Field<&T::matchType>("MT"),
      Field<&T::winType>("WT"),
      Field<&T::lbEventId>("LID"),
      Field<&T::teamUp>("TU"),
      Field<&T::undoCost>("UC"),
      Field<&T::nextUndoCost>("NUC"),
      Field<&T::maxUndoCost>("MUC"),
      Field<&T::tournStartTimeLeft>("TSTL"),
      Field<&T::tournEndTimeLeft>("TETL"),
      Field<&T::tournInterval>("TIN"),
      Field<&T::lbEventPlayDur>("PDU"),
      Field<&T::lbEventMaxDur>("MDU"),
      Field<&T::bigBetId>("BBID"),
      Field<&T::bigBetInfo>("BBI"),
      Field<&T::voiceChannelId>("VCID"),
      Field<&T::vxLoginToken>("VXL"),
      Field<&T::vxChannelToken>("VXC"),
      Field<&T::freeUndoAvailable>("FUA"),
      Field<&T::freeUndoAdWatched>("FUAW"));
};
using RoomJoinAckMessage = Message<RoomJoinAck>;

// Seats a finalist at the final table, unasked.
struct TournFinalsJoin : RoomJoinAck {};
using TournFinalsJoinMessage = Message<TournFinalsJoin>;

// The balances after a purchase at the table. An envelope of its own that travels inside another.
struct RoomPurchaseAck : YRMessage {
  int32_t coins = 0;
  int32_t gems = 0;

  // Base adds the envelope's own fields after these two. GM means gems here, whereas in
  // RoomJoinAck GM is gameMode and gems travel as GMS, so the two records cannot share a key list.
  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::coins>("CO"),
      Field<&T::gems>("GM"),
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
