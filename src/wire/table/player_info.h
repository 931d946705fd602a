#pragma once

#include "wire/message.h"
#include "wire/table/game_enums.h"

namespace wire {

// One token of a seat.
struct TokenInfo {
  int32_t id = 0;        // slot 0 to 3
  int32_t position = 0;  // square; 0 is home
  bool doubled = false;
  int32_t partnerId = 0;  // slot of the partner token plus 1

  static constexpr auto wire = Fields(
      Field<&TokenInfo::id>("ID"),
      Field<&TokenInfo::position>("PS"),
      Field<&TokenInfo::doubled>("DB"),
      Field<&TokenInfo::partnerId>("PI"));
};

// One seat of a table, as every answer about a table describes it.
struct PlayerInfo {
  int32_t index = 0;  // seat 0 to 3; in a tournament 0 to 11 over all its rooms
  Text id;
  Text name;
  Text avatarId;
  Text profilePicURL;
  Text fbid;
  PlayerType playerType = PlayerType::Self;
  PlayerState playerState = PlayerState::Active;
  PlayerState teamState = PlayerState::Active;  // while the seat plays its partner's tokens
  RewardState rewardState = RewardState::None;
  TournamentStatus tournamentStatus = TournamentStatus::None;
  List<Box<TokenInfo>> tokens;
  int32_t killCount = 0;
  int32_t goalCount = 0;
  int32_t rank = 0;         // 0 while there is none
  int32_t consecutive = 0;  // extra rolls in a row in this turn
  List<int32_t> dices;      // dealt and not yet rolled
  List<int32_t> rolls;      // rolled in this turn and not yet used
  List<int32_t> lastRolls;  // of the current roll
  int32_t undoCount = 0;    // paid undos in this game
  int32_t sameTurnUndoCount = 0;
  Text diceId;
  Text gameCode;
  int32_t clientVersion = 0;
  OrderedMap<Text, int32_t> ammoCount;  // by special event

  static constexpr auto wire = Fields(
      Field<&PlayerInfo::index>("IN"),
      Field<&PlayerInfo::id>("ID"),
      Field<&PlayerInfo::name>("NM"),
      Field<&PlayerInfo::avatarId>("AV"),
      Field<&PlayerInfo::profilePicURL>("PUL"),
      Field<&PlayerInfo::fbid>(),
      Field<&PlayerInfo::playerType>("PT"),
      Field<&PlayerInfo::playerState>("PS"),
      Field<&PlayerInfo::teamState>("TS"),
      Field<&PlayerInfo::rewardState>("RS"),
      Field<&PlayerInfo::tournamentStatus>("TST"),
      Field<&PlayerInfo::tokens>("TK"),
      Field<&PlayerInfo::killCount>("KC"),
      Field<&PlayerInfo::goalCount>("GC"),
      Field<&PlayerInfo::rank>("RK"),
      Field<&PlayerInfo::consecutive>("CS"),
      Field<&PlayerInfo::dices>("DS"),
      Field<&PlayerInfo::rolls>("RL"),
      Field<&PlayerInfo::lastRolls>("LR"),
      Field<&PlayerInfo::undoCount>("UC"),
      Field<&PlayerInfo::sameTurnUndoCount>("SUC"),
      Field<&PlayerInfo::diceId>("DI"),
      Field<&PlayerInfo::gameCode>("GAC"),
      Field<&PlayerInfo::clientVersion>("CV"),
      Field<&PlayerInfo::ammoCount>("Ac"));
};
using PlayerInfoMessage = Message<PlayerInfo>;

using PlayerInfoRecords = Records<TokenInfo, PlayerInfo, PlayerInfoMessage>;

}  // namespace wire
