#pragma once

#include <string_view>
#include <vector>

#include "tests/support/harness.h"

namespace tests {

// What a player can tap in a running game: a choice, a pawn or the dice.
inline const std::vector<std::string_view> kMoves = {"choice", "tokenButton", "diceButton"};

// Any button of the table with the first of these names that can be tapped; none without one.
engine::Object* TableButton(Harness& game, const std::vector<std::string_view>& names);
// False when there was nothing to tap.
bool TapTable(Harness& game, const std::vector<std::string_view>& names = kMoves);

}  // namespace tests
