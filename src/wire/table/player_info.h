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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::id>("ID"),
      Field<&T::position>("PS"),
      Field<&T::doubled>("DB"),
      Field<&T::partnerId>("PI"));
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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::index>("IN"),
      Field<&T::id>("ID"),
      Field<&T::name>("NM"),
      Field<&T::avatarId>("AV"),
      Field<&T::profilePicURL>("PUL"),
      Field<&T::fbid>(),
      Field<&T::playerType>("PT"),
      Field<&T::playerState>("PS"),
      Field<&T::teamState>("TS"),
      Field<&T::rewardState>("RS"),
      Field<&T::tournamentStatus>("TST"),
      Field<&T::tokens>("TK"),
      Field<&T::killCount>("KC"),
      Field<&T::goalCount>("GC"),
      Field<&T::rank>("RK"),
      Field<&T::consecutive>("CS"),
      Field<&T::dices>("DS"),
      Field<&T::rolls>("RL"),
      Field<&T::lastRolls>("LR"),
      Field<&T::undoCount>("UC"),
      Field<&T::sameTurnUndoCount>("SUC"),
      Field<&T::diceId>("DI"),
      Field<&T::gameCode>("GAC"),
      Field<&T::clientVersion>("CV"),
      Field<&T::ammoCount>("Ac"));
};
using PlayerInfoMessage = Message<PlayerInfo>;

using PlayerInfoRecords = Records<TokenInfo, PlayerInfo, PlayerInfoMessage>;

}  // namespace wire
