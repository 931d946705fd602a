/*
 * Derives the rules of a game from its request: seats, dice, teams, payouts and club points.
 * Nothing is stored, so every answer follows the current fields.
 */
#include "rules/game_configuration.h"

#include <algorithm>

#include "wire/formatter.h"

template struct wire::NamedFormatters<wire::Records<rules::GameConfiguration>>;

namespace rules {

int GameConfiguration::PlayerCount() const {
  if (playerCount > 0) return playerCount;
  if (gameMode == GameMode::OneVsOne) return 2;
  return gameMode == GameMode::Private && gameType == GameType::SnakeAndLadder ? 2 : 4;
}

int GameConfiguration::GetNumDices() const { return gameType == GameType::Vesko ? 2 : 1; }

// The `teamup` flag counts only in the two modes named here; in a duel it has no effect.
bool GameConfiguration::IsTeamup() const {
  if (gameMode == GameMode::Teamup) return true;
  return teamup && (gameMode == GameMode::FourPlayer || gameMode == GameMode::Private);
}

// Computed in 64 bits, so that a large bet cannot overflow. With a bet of 100, four single players
// give 300 to the first and 100 to the second; in a team game each seat of rank 1 gets 200.
int64_t GameConfiguration::WinAmount(int rank) const {
  int64_t bet = roomCost;
  if (gameType == GameType::SnakeAndLadder) return rank == 1 ? 2 * bet : 0;
  if (matchType != MatchType::None) return 0;
  int players = PlayerCount();
  if (players <= 2) return rank == 1 ? players * bet : 0;
  if (IsTeamup()) return rank == 1 ? 2 * bet : 0;
  if (rank == 1) return (players - 1) * bet;
  return rank == 2 ? bet : 0;
}

int GameConfiguration::ClubPointsEntry() const {
  if (gameMode == GameMode::Private || matchType != MatchType::None) return -1;
  if (gameType == GameType::SnakeAndLadder) return 4;
  return IsTeamup() ? 3 : gameMode == GameMode::FourPlayer ? 1 : 0;
}

bool GameConfiguration::IsModeAllowedForFreeUndo(std::span<const GameMode> allowedModes) const {
  return std::ranges::find(allowedModes, gameMode) != allowedModes.end();
}

}  // namespace rules
