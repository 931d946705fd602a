#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "rules/game_configuration.h"

namespace rules {
class GameData;
class GameEngine;
}  // namespace rules

namespace game {

// An offline game as it is kept from one day to the next: its players with their tokens, and whose
// turn it was. Dice, pairs and captures start anew.
struct SavedGame {
  rules::GameConfiguration configuration;
  int activeIndex = 0;
  std::vector<rules::PlayerInfo> players;  // in the order of their seats' choice

  static std::string Write(const rules::GameData& data);
  // None for a text that is damaged or tells of a game that can't be.
  static std::optional<SavedGame> Read(std::string_view text);
  // Gives the turn to somebody who still plays. False where that is nobody, or where a token stands
  // on no square of this game's board.
  bool Check(const rules::GameEngine& engine);
};

}  // namespace game
