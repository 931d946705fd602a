#pragma once

#include "wire/table/dice.h"
#include "wire/table/game_result.h"
#include "wire/table/move.h"
#include "wire/table/player_info.h"
#include "wire/table/player_stat.h"
#include "wire/table/room_check.h"
#include "wire/table/room_join.h"
#include "wire/table/saved_game.h"
#include "wire/table/spectator.h"
#include "wire/table/table_chat.h"

namespace wire {

using TableRecords = AllRecords<
    PlayerInfoRecords,
    RoomJoinRecords,
    RoomCheckRecords,
    GameResultRecords,
    SavedGameRecords,
    DiceRecords,
    MoveRecords,
    PlayerStatRecords,
    TableChatRecords,
    SpectatorRecords>;

}  // namespace wire
