#pragma once

#include <cstdint>

#include "wire/types.h"

// The records and enumerations of the table that the rules read and build.
namespace rules {

enum class GameMode : int32_t { None, OneVsOne, FourPlayer, Private, Teamup };
enum class GameType : int32_t { None, Vesko, Ludo, SnakeAndLadder, Parchisi };
enum class RoomType : int32_t {
  None,
  Classic,
  Quick,
  Master,
  Arrow,
  VeskoLong,
  QuickArrow,
  QuickClassic
};
enum class MatchType : int32_t { None, Tournament };
enum class WinType : int32_t { Win, Kill, Goal };
enum class PlayerType : int32_t { Self, SelfBot, Bot, Remote };
enum class PlayerState : int32_t { Active, Left, Completed, DiceRoll, TokenMove, Partner };
enum class TokenState : int32_t { Home, Out, Goal };
enum class RewardState : int32_t {
  None,
  DiceRollImmediate,
  DiceRollTurnEnd,
  TokenMoveTen,
  TokenMoveTwenty
};
enum class TournamentStatus : int32_t { None, Out, Qualifier, Final };
enum class GameState : int32_t { InActive, Matching, Active, Over, Joining, Reconnecting };
enum class TournamentState : int32_t { None, Matching, Qualifier, Finals, Over };

struct TokenInfo {
  int32_t id = 0;
  int32_t position = 0;
  bool doubled = false;
  int32_t partnerId = 0;
};

struct PlayerInfo {
  int32_t index = 0;
  wire::Text id, name, avatarId, profilePicURL, fbid;
  int32_t playerType = 0, playerState = 0, teamState = 0, rewardState = 0, tournamentStatus = 0;
  wire::List<TokenInfo> tokens;
  int32_t killCount = 0, goalCount = 0, rank = 0, consecutive = 0;
  wire::List<int32_t> dices, rolls, lastRolls;
  int32_t undoCount = 0, sameTurnUndoCount = 0;
  wire::Text diceId, gameCode;
  int32_t clientVersion = 0;
  wire::OrderedMap<wire::Text, int32_t> ammoCount;
};

struct RoomJoin {
  int32_t roomCost = 0, gameMode = 0, gameType = 0, roomType = 0;
};

struct RoomJoinAck {
  int32_t errorCode = 0;
  int64_t coins = 0, gems = 0;
  int32_t roomCost = 0;
  wire::Text roomId, tournamentId;
  wire::List<PlayerInfo> players;
  int32_t gameMode = 0, gameType = 0, roomType = 0, matchType = 0;
  bool teamUp = false;
  int32_t nextUndoCost = 0, maxUndoCost = 0;
  bool freeUndoAvailable = false;
};

struct RoomCheckAck {
  wire::Text roomId;
  wire::List<PlayerInfo> players;
  int32_t matchType = 0, activeIndex = 0;
  float timeLeft = 0, turnTime = 0;
  int32_t nextUndoCost = 0, maxUndoCost = 0;
  bool undoDisabled = false;
  bool isSpectator = false;
  int32_t spectatorRoomIndex = 0;
  bool freeUndoAvailable = false, freeUndoAdWatched = false;
};

struct AddSpectatorAck {
  wire::Text roomId;
  wire::List<PlayerInfo> players;
  int32_t matchType = 0, activeIndex = 0;
  float timeLeft = 0, turnTime = 0;
  bool undoDisabled = false;
  wire::List<int32_t> dices;
};

struct GameStart {
  int32_t gameState = 0;
  float turnTime = 0;
  int32_t activeIndex = 0;
  wire::Text roomId;
  int32_t playerCount = 0;
  wire::List<int32_t> dices;
  bool undoDisabled = false;
  wire::Text channelCode;
};

struct GameEnd {
  wire::Text gameEndMessage;
  wire::List<int32_t> ranks;
};

struct TurnSwitch {
  int32_t activeIndex = 0;
  wire::List<int32_t> dices;
  int32_t nextUndoCost = 0;
};

struct DiceRoll {
  int32_t activeIndex = 0, numDices = 0;
};

struct FetchDice {
  int32_t activeIndex = 0, numDices = 0;
};

struct ExtraDiceRoll {
  int32_t activeIndex = 0, numDices = 0;
  wire::List<int32_t> dices;
};

struct TokenMove {
  int32_t tokenIndex = 0, activeIndex = 0, num = 0, start = 0;
};

struct DiceUndo {
  int32_t activeIndex = 0, numDices = 0;
};

struct UndoAck {
  int32_t activeIndex = 0, numDices = 0, consecutive = 0;
  wire::List<int32_t> dices, rolls;
  bool canNextUndo = false;
  int32_t nextUndoCost = 0;
};

struct PlayerStat {
  wire::Text name, avatarId, profilePicUrl;
  int32_t index = 0;
};

}  // namespace rules
