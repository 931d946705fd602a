#pragma once

#include <string>

#include "foundation/moment.h"

namespace wire {
struct AddBuddy;
struct BuddyResponse;
}  // namespace wire

namespace game {

struct OfflineGameEnd;

// What a table tells all folders above it.

// The player leaves the lobby for a table.
inline constinit Moment<> gameBegins;
// The table has a chat of its own, by the code of its channel.
inline constinit Moment<const std::string&> tableChatOpened;
// Somebody at the table wants to be the player's buddy, or answers whether they will be.
inline constinit Moment<const wire::AddBuddy&> buddyAsked;
inline constinit Moment<const wire::BuddyResponse&> buddyAnswered;
// The player has won something that counts in their league.
inline constinit Moment<> leagueGameWon;
// A game has brought the quests 1 and 2 to this progress.
inline constinit Moment<int, int> questsAdvanced;
// A game on this device alone is over.
inline constinit Moment<const OfflineGameEnd&> offlineGameEnded;

}  // namespace game
