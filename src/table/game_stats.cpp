/*
 * Books a finished game into the current player's account as it is held on this device.
 * UpdateGameStats drives it: it takes the rank from the table's own player data, settles the
 * coins, and from them decides on the vault and the league. SnakeAndLadder ends there; other games
 * go on to experience, chests, counters and quests. The order matters, because later steps use the
 * winnings settled first, and the kill count needs the booster stock from before the chests were
 * filled.
 */
#include "table/game_stats.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "table/moments.h"
#include "table/table_parts.h"
#include "wire/economy/vault_config.h"

namespace game {
namespace {

using rules::GameMode;
using rules::GameType;
using rules::TournamentState;
using wire::GameStat;
using wire::LbEventStat;

void FillVault(UserData& player) {
  // Held in 64 bits so that the product with the percentage below cannot overflow an int. A player
  // without a usable vault has capacity 0 and leaves here.
  int64_t capacity = VaultCapacity(player);
  if (player.vaultCoins >= capacity) return;
  int percent = The<ConfigManager>().GetVaultConfig().rewardPercent;
  // The share is taken of the capacity, not of the winnings: a capacity of 2000 at 10 percent adds
  // 200 for a win of any size.
  player.vaultCoins += static_cast<int>(capacity * percent / 100);
}

// Hands out a reference, so the caller's increment lands in the record itself. A four-player game
// with teamup counts as a team win, and modes without a case of their own count as private.
int32_t& WonCounter(GameStat& stat, const rules::GameConfiguration& game) {
  switch (game.gameMode) {
    case GameMode::Teamup:
      return stat.teamGamesWon;
    case GameMode::FourPlayer:
      return game.teamup ? stat.teamGamesWon : stat.fourGamesWon;
    case GameMode::OneVsOne:
      return stat.twoGamesWon;
    default:
      return stat.privateGamesWon;
  }
}

// A game of a leaderboard event.
void CountEventGame(LbEventStat& stat, wire::WinType winType, bool won) {
  struct Counters {
    wire::WinType type;
    int32_t LbEventStat::*played;
    int32_t LbEventStat::*won;
  };
  static constexpr Counters kCounters[] = {
      {wire::WinType::Win, &LbEventStat::winTypePlayed, &LbEventStat::winTypeWon},
      {wire::WinType::Kill, &LbEventStat::killTypePlayed, &LbEventStat::killTypeWon},
      {wire::WinType::Goal, &LbEventStat::goalTypePlayed, &LbEventStat::goalTypeWon},
  };
  // A win type that is not in the table changes nothing.
  for (const Counters& counters : kCounters) {
    if (counters.type != winType) continue;
    ++(stat.*counters.played);
    if (won) ++(stat.*counters.won);
  }
}

void FillChests(UserData& player, const Gains& gains) {
  player.UpdateChestMeter(gains.killCount);
  player.UpdateNewKills(gains.killCount);
  player.UpdateGoalChestMeter(gains.goalCount);
  player.UpdateNewGoals(gains.goalCount);
  player.UpdateKillBoosterLeft(gains.killBoosterLeft);
  player.UpdateGoalBoosterLeft(gains.goalBoosterLeft);
}

}  // namespace

// The level is looked up by its decimal text, so level 3 reads the entry "3"; a level that the
// config lacks gives 0, as does a player below level 4.
int VaultCapacity(const UserData& player) {
  constexpr int kFromLevel = 4;
  auto& configs = The<ConfigManager>();
  if (player.vaultLevel < 1 || configs.GetLevelForXp(player.xp) < kFromLevel) return 0;
  const auto* vault = configs.GetVaultConfig().levels.Get(std::to_string(player.vaultLevel));
  return vault && *vault ? (*vault)->capacity : 0;
}

void UpdateGameStats(GameManager& games, const Gains& gains, int64_t winAmt) {
  const rules::PlayerData* self = games.gameData->GetPlayer(games.gameData->GetSelfIndex());
  if (!self) return;
  auto& users = The<UserManager>();
  UserData& player = CurrentUser();
  const rules::GameConfiguration& game = *games.gameConfiguration;

  games.LastRank = self->rank;
  bool won = self->rank == 1;
  player.UpdateSecondaryAmmo(self->ammoCount);
  if (!games.IsTournament()) {
    // Outside tournaments the argument is replaced by what the rank earns. In a tournament it is
    // only reported and counted here, not added to the coins.
    winAmt = game.WinAmount(self->rank);
    users.AddCoins(winAmt);
  }
  games.lastEarning = static_cast<int>(winAmt);
  if (won && winAmt != 0 && games.tournamentState != TournamentState::Qualifier &&
      game.lbEventId.empty())
    FillVault(player);
  if (game.gameMode == GameMode::Private) {
    games.lastEarning = 0;
  } else if (won || winAmt > 0 || (self->rank == 2 && game.PlayerCount() == 4)) {
    // In a four-player game the second place counts for the league even when it earns nothing.
    leagueGameWon();
  }
  // Only quests count them besides. The server tells how far they are.
  if (game.gameType == GameType::SnakeAndLadder) return users.Renew();

  users.UpdateXp(gains.xp);
  // Must be read before FillChests, since the boosters used are the difference across that call.
  int boostersBefore = player.newKillBoosterLeft;
  if (game.gameType == GameType::Ludo && game.gameMode != GameMode::Private)
    FillChests(player, gains);

  GameStat& stat = player.gameStat;
  ++stat.gamesPlayed;
  ++player.gamesPlayedInSession;
  bool tournamentEnded = games.tournamentState == TournamentState::Over;
  if (won) {
    ++WonCounter(stat, game);
    ++stat.winStreak;
    if (games.IsTournament() && tournamentEnded) ++stat.tournamentWon;
  } else {
    // Any rank but the first breaks the streak, even one that earned coins.
    stat.winStreak = 0;
  }
  games.LogEvent(won ? "game_won" : "game_lost");
  if (!game.lbEventId.empty()) CountEventGame(stat.lbEvent.Make(), game.winType, won);
  // Kills that boosters added are no kills.
  int boostersUsed = boostersBefore - player.newKillBoosterLeft;
  stat.goalCount += gains.goalCount;
  // With a multiplier of 2, 6 counted kills and 3 boosters used, 6 - (2 - 1) * 3 leaves 3 real
  // kills.
  stat.killCount += gains.killCount - (player.killBoosterMul - 1) * boostersUsed;
  // The sum is net of the stake: winning 0 at a cost of 100 lowers it by 100. A tournament is
  // booked once, when it is over.
  if (!games.IsTournament() || tournamentEnded) stat.winAmount += winAmt - game.roomCost;
  questsAdvanced(gains.quest1Progress, gains.quest2Progress);
}

}  // namespace game
