#pragma once

#include "wire/table/dice.h"
#include "wire/table/game_enums.h"
#include "wire/table/game_result.h"
#include "wire/table/move.h"
#include "wire/table/player_info.h"
#include "wire/table/player_stat.h"
#include "wire/table/room_check.h"
#include "wire/table/room_join.h"
#include "wire/table/spectator.h"

// The records and enumerations of the table that the rules read and build.
namespace rules {

using wire::GameMode;
using wire::GameState;
using wire::GameType;
using wire::MatchType;
using wire::PlayerState;
using wire::PlayerType;
using wire::RewardState;
using wire::RoomType;
using wire::TokenState;
using wire::TournamentState;
using wire::TournamentStatus;
using wire::WinType;

using wire::AddSpectatorAck;
using wire::DiceRoll;
using wire::DiceUndo;
using wire::ExtraDiceRoll;
using wire::FetchDice;
using wire::GameEnd;
using wire::GameStart;
using wire::PlayerInfo;
using wire::PlayerStat;
using wire::RoomCheckAck;
using wire::RoomJoin;
using wire::RoomJoinAck;
using wire::TokenInfo;
using wire::TokenMove;
using wire::TurnSwitch;
using wire::UndoAck;

}  // namespace rules
