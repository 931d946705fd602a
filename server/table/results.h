#pragma once

#include "rules/game_configuration.h"
#include "server/players.h"

namespace server {

// How somebody did in a game.
struct Score {
  int rank = 0;  // 0 for somebody who left
  int kills = 0;
  int goals = 0;
  int sixes = 0;
};

// What a game is worth in its leaderboard event, without the bonus for a streak.
int EventPoints(const rules::GameConfiguration& game, const Score& score);

// Takes what a game costs, when it begins.
void TakeStake(Player& player, int cost);
// Games end with the server that runs them: what they cost is given back when it starts again.
void ReturnStake(Player& player);

// Credits a finished game to the player, as their client does with the same result: coins,
// experience, chest meters, statistics and quests. The ranks are left to fill in; of the
// points by seat it has only the player's own.
wire::GameEnd Reward(const Clock& clock, Player& player, const rules::GameConfiguration& game,
                     const Score& score);

// One more of what the quests with this word count.
void AdvanceQuests(wire::UserPayload& user, std::string_view word, int count);
// How far they are now.
void ShowQuests(const wire::UserPayload& user, wire::GameEnd& end);

}  // namespace server
