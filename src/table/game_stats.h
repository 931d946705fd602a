#pragma once

#include "rules/records.h"

namespace game {

class GameManager;
class UserData;

// What a player gains in one game, as the server counted it.
struct Gains {
  int xp = 0;
  int killCount = 0;
  int goalCount = 0;
  int killBoosterLeft = 0;
  int goalBoosterLeft = 0;
  int quest1Progress = 0;
  int quest2Progress = 0;

  // From the result, or from the notice that the player has left.
  template <class Record>
  static Gains Of(const Record& record) {
    return {record.xp,
            record.killCount,
            record.goalCount,
            record.killBoosterLeft,
            record.goalBoosterLeft,
            record.quest1Progress,
            record.quest2Progress};
  }
};

// How many coins fit into the player's vault; 0 while won games fill none.
int VaultCapacity(const UserData& player);

// Credits a finished game to the player: coins, vault, experience, chests, statistics and quests.
// Coins won in a tournament are told by `winAmt`; all others follow from the player's rank.
void UpdateGameStats(GameManager& games, const Gains& gains, int64_t winAmt = 0);

}  // namespace game
