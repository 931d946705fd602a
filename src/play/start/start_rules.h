#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "wire/table/game_enums.h"

namespace wire {
struct ClubLeagueConfig;
struct FreeUndoAdsConfig;
}  // namespace wire

namespace game {

class UserData;

// What the dialogs that start a game decide, without a screen.

// The bet to begin with: the highest one that takes no more than this share of the player's gold.
// `bets` ascend.
int GetMaxUsableBetIndex(const std::vector<int64_t>& bets, int64_t gold, int maxBetAmountPercent);

// Whether the player may earn a free undo with an ad in such a game.
bool CanEarnFreeUndo(const UserData& player, const wire::FreeUndoAdsConfig& ads,
                     wire::GameMode mode);
// Whether they may do so before it begins. Some groups of players see the offer only at the table.
bool IsFreeUndoOffered(const UserData& player, const wire::FreeUndoAdsConfig& ads,
                       wire::GameMode mode);

// What a win brings the player's club; 0 without one. The document has an entry for each kind of
// game.
int GetClubPoints(const UserData& player, const wire::ClubLeagueConfig& config, int64_t bet,
                  int entry);

// The name of a room in the log: "quick".
std::string GetRoomWord(wire::RoomType room);

}  // namespace game
