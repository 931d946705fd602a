#pragma once

#include <span>

#include "rules/moves.h"
#include "rules/room_rules.h"

// The rules of Ludo and Vesko as plain functions over tokens: legal moves, captures. The two differ
// by their boards and rooms.
namespace rules {

// The tokens of the whole table.
using TableTokens = std::span<TokenData* const>;

// The end of the arrow that starts on the square for this seat, or -1.
int ArrowEnd(int seat, int square, const RoomRules& room);

// The square that `num` takes the token to, or -1 when the move is not allowed. `num` can be the
// sum of several dice.
int CanMove(const TokenData& token, int num, const RoomRules& room, bool hasKilled,
            TableTokens table);
// The squares that an allowed move of one die passes, the last one included.
Path GetPath(const TokenData& token, int num, const RoomRules& room, bool hasKilled);

// Whether a token of any seat is a friend: of the token's own seat or of `partnerIndex`.
bool IsSafe(const TokenData& token, int pathEnd, int partnerIndex, const RoomRules& room,
            TableTokens table);
bool CanKill(const TokenData& token, int pathEnd, int partnerIndex, const RoomRules& room,
             TableTokens table);
// Whether an opponent stands so near behind the square that one die could take it there.
bool CanBeKilled(const TokenData& token, int pathEnd, int partnerIndex, const RoomRules& room,
                 TableTokens table);

// Puts the token on a square: pairs form and split, opponents are captured. The result is the
// captured tokens.
TokenList Land(TokenData& token, int square, int partnerIndex, const RoomRules& room,
               TableTokens table);

}  // namespace rules
