#pragma once

#include <memory>

#include "rules/game_ai.h"

namespace rules {

// The engine of the context's configuration; none for a game type that has no rules.
std::unique_ptr<GameEngine> MakeGameEngine(TableContext& table);
// The bot of the same game; none for Snakes and Ladders.
std::unique_ptr<GameAI> MakeGameAI(TableContext& table);

}  // namespace rules
