/*
 * Settles what a game costs and brings a player. TakeStake books the stake before the game, and
 * then either ReturnStake gives it back or Reward closes the account: it pays the win, advances
 * event, vault, quests, chests, statistics and club, and collects in a GameEnd what the player is
 * told. The steps in Reward depend on their order, because some read values that later ones
 * change. Most helpers write straight into the player's record, so a second Reward for the same
 * game would count everything twice.
 */
#include "server/table/results.h"

#include <algorithm>
#include <cstdlib>

#include "rules/room_rules.h"
#include "server/built_in.h"
#include "server/levels.h"
#include "wire/economy/vault_config.h"
#include "wire/social/club_config.h"

namespace server {
namespace {

using wire::GameMode;
using wire::GameType;

constexpr int kPlayedXp = 6;  // for staying to the end

// --- Chest meters ---

// What a count is worth with the boosters that are left, and uses them up.
int Boost(int count, int multiplier, int& left) {
  // With a count of 5, a multiplier of 3 and 2 boosters left, two are boosted and the result is 5
  // + 2 * 2 = 9, with none left. A multiplier below 2 adds nothing but still uses boosters up.
  int boosted = std::min(count, std::max(left, 0));
  left -= boosted;
  return count + boosted * std::max(multiplier - 1, 0);
}

void FillChests(wire::UserPayload& user, wire::GameEnd& end) {
  // The boosted counts replace the plain ones in the answer, so whoever needs the plain ones
  // afterwards has to take them from the score.
  end.killCount = Boost(end.killCount, user.killBoosterMul, user.killBoosterLeft);
  end.goalCount = Boost(end.goalCount, user.goalBoosterMul, user.goalBoosterLeft);
  wire::ChestData& meters = user.chestData.Make();
  meters.ChestKillMeter += end.killCount;
  meters.ChestGoalMeter += end.goalCount;
}

// --- Statistics ---

int32_t& WonGames(wire::GameStat& stat, const rules::GameConfiguration& game) {
  // Gives back a reference for Count to raise. A four-player game in teams counts as a team game,
  // and every mode not named here falls to the private ones.
  if (game.gameMode == GameMode::Teamup) return stat.teamGamesWon;
  if (game.gameMode == GameMode::FourPlayer)
    return game.teamup ? stat.teamGamesWon : stat.fourGamesWon;
  return game.gameMode == GameMode::OneVsOne ? stat.twoGamesWon : stat.privateGamesWon;
}

void Count(wire::GameStat& stat, const rules::GameConfiguration& game, const Score& score,
           int64_t won) {
  ++stat.gamesPlayed;
  stat.killCount += score.kills;
  // A tournament is paid for and won as a whole.
  if (game.matchType == wire::MatchType::None) stat.winAmount += won - game.roomCost;
  // Rank 0, for somebody who has no place, breaks the streak like a lost game.
  if (score.rank != 1) {
    stat.winStreak = 0;
    return;
  }
  ++WonGames(stat, game);
  ++stat.gamesWon;
  ++stat.winStreak;
}

// --- Quests ---

void CountForQuests(wire::UserPayload& user, const rules::GameConfiguration& game,
                    const Score& score, int64_t won) {
  int win = score.rank == 1;
  const rules::RoomRules& room = rules::RulesOf(game.gameType, game.roomType);
  // Every word can be listed whatever the game was, because AdvanceQuests skips counts of 0. One
  // win may advance several words, such as "win" and "duel_win".
  const std::pair<std::string_view, int> counts[] = {
      {"play", score.rank > 0},  // to the end
      {"win", win},
      {"duel_win", game.gameMode == GameMode::OneVsOne ? win : 0},
      {"four_win", game.gameMode == GameMode::FourPlayer ? win : 0},
      {"team_win", game.IsTeamup() ? win : 0},
      {"friend_play", game.gameMode == GameMode::Private ? 1 : 0},
      {"kill", score.kills},
      {"goal", score.goals},
      {"six", score.sixes},
      {"quick_win", room.Has(rules::Quick) ? win : 0},
      {"arrow_win", room.Has(rules::Arrows) ? win : 0},
      {"snake_win", game.gameType == GameType::SnakeAndLadder ? win : 0},
      {"coins", static_cast<int>(won)},
  };
  for (const auto& [word, count] : counts) AdvanceQuests(user, word, count);
}

// --- Clubs ---

// What a win is worth to the player's club.
int ClubPoints(const wire::UserPayload& user, const rules::GameConfiguration& game) {
  static const auto config = BuiltIn<wire::ClubLeagueConfig>("Config/club_league");
  // The table is keyed by the stake written as text. A stake without a row brings no points, just
  // like a missing club or an entry outside the row.
  const auto* points = config.clubPoints.Get(std::to_string(game.roomCost));
  if (!user.userClubData || user.userClubData->clubCode.empty() || !points) return 0;
  int entry = game.ClubPointsEntry();
  return entry >= 0 && entry < std::ssize(*points) ? (*points)[entry] : 0;
}

// What an advertisement wins back for somebody who lost.
int Recovery(const rules::GameConfiguration& game) {
  bool hasStake = game.roomCost > 0 && game.matchType == wire::MatchType::None;
  // A tenth of the stake within limits: 200 gives 50 rather than 20, 10,000 gives 1000, and from
  // 50,000 on it stays at 5000.
  return hasStake ? std::clamp(game.roomCost / 10, 50, 5000) : 0;
}

// --- The vault ---

// A win for coins adds to the vault of whoever has one, by the level from before the game.
void FillVault(wire::UserPayload& user) {
  static const auto config = BuiltIn<wire::VaultConfig>("Config/vault_config");
  const auto* level = config.levels.Get(std::to_string(user.vaultLevel));
  bool hasVault = user.vaultLevel >= 1 && LevelAt(user.xp) >= kVaultLevel;
  if (!hasVault || !level || user.vaultCoins >= (*level)->capacity) return;
  int64_t capacity = (*level)->capacity;
  // Adds a share of the capacity, not of the win. With a capacity of 1000 and 15 percent, 900
  // becomes 1050 and is cut to 1000. The product is taken in 64 bits and before the division, so
  // that it neither overflows nor loses the share to rounding.
  int64_t filled = user.vaultCoins + capacity * config.rewardPercent / 100;
  user.vaultCoins = static_cast<int32_t>(std::min(filled, capacity));
}

// --- Leaderboard events ---

void CountEvent(wire::LbEventStat& stat, wire::WinType type, bool hasWon) {
  using enum wire::WinType;
  ++(type == Kill ? stat.killTypePlayed : type == Goal ? stat.goalTypePlayed : stat.winTypePlayed);
  if (hasWon)
    ++(type == Kill ? stat.killTypeWon : type == Goal ? stat.goalTypeWon : stat.winTypeWon);
}

// A streak of wins adds to the points. What breaks it can be bought back later. The event may have
// ended during the game.
int PlayEvent(Player& player, const rules::GameConfiguration& game, const Score& score) {
  wire::UserPayload& user = player.user;
  int points = EventPoints(game, score);
  if (game.lbEventId.empty()) return points;
  // Counted by the event that the game was played for, even when the player's current event is
  // another one by now. Only the streak and the event total below need the two to match.
  CountEvent(user.gameStat.Make().lbEvent.Make(), game.winType, score.rank == 1);
  if (game.lbEventId != user.lbEventId || !user.lbEventInfo) return points;
  if (score.rank == 1) {
    const auto& bonus = user.lbEventInfo->streakPoint;
    // The streak may outgrow the list, and then the last bonus repeats: a fifth win with three
    // entries earns the third. An empty list gives step 0 and no bonus.
    size_t step = std::min<size_t>(++user.lbEventStreak, bonus.size());
    if (step > 0) points += bonus[step - 1];
  } else if (user.lbEventStreak > 0) {
    // The streak keeps its length here and is only marked as lost, so that there is something to
    // buy back.
    user.lbEventStreakLost = true;
  }
  player.eventPoints += points;
  return points;
}

}  // namespace

int EventPoints(const rules::GameConfiguration& game, const Score& score) {
  if (game.lbEventId.empty()) return 0;
  if (game.winType == wire::WinType::Kill) return score.kills;
  // Any type other than kills and goals gives one point for the first place and none otherwise.
  return game.winType == wire::WinType::Goal ? score.goals : score.rank == 1;
}

// A quest's id is what it counts and how many are needed: "duel_win_3".
void AdvanceQuests(wire::UserPayload& user, std::string_view word, int count) {
  if (!user.questData || count <= 0) return;
  for (auto* quest : {&user.questData->quest1, &user.questData->quest2}) {
    if (!*quest) continue;
    const wire::Text& id = (*quest)->id;
    // Searched from the end because the word may hold underscores itself: "duel_win_3" splits into
    // "duel_win" and 3. Progress stops at the number needed, so 2 of 3 plus 4 more makes 3.
    size_t number = id.rfind('_');
    if (number == id.npos || std::string_view(id).substr(0, number) != word) continue;
    int needed = std::atoi(id.c_str() + number + 1);
    (*quest)->progress = std::min(needed, (*quest)->progress + count);
  }
}

void ShowQuests(const wire::UserPayload& user, wire::GameEnd& end) {
  if (!user.questData) return;
  if (user.questData->quest1) end.quest1Progress = user.questData->quest1->progress;
  if (user.questData->quest2) end.quest2Progress = user.questData->quest2->progress;
}

// Expects that the player can pay, which Guest::WillPay tells, and that no earlier stake is still
// open, as it would be overwritten.
void TakeStake(Player& player, int cost) {
  player.stake = cost;
  player.user.coins -= cost;
}

// The exchange empties the stake, so a second call, or one after Reward, gives nothing back.
void ReturnStake(Player& player) { player.user.coins += std::exchange(player.stake, 0); }

wire::GameEnd Reward(const Clock& clock, Player& player, const rules::GameConfiguration& game,
                     const Score& score) {
  wire::UserPayload& user = player.user;
  bool isPrivate = game.gameMode == GameMode::Private;
  bool isFinal =
      game.matchType == wire::MatchType::Tournament && game.gameMode == GameMode::FourPlayer;
  int64_t won = game.WinAmount(score.rank);
  wire::GameEnd end{.gameEndMessage = score.rank == 1 ? "Well Done!" : "Good Game",
                    .killCount = score.kills,
                    .goalCount = score.goals,
                    .lbPoints = {PlayEvent(player, game, score)}};
  user.coins += won;
  if (!isPrivate && game.matchType == wire::MatchType::None) player.league.score += won;
  // The stake is spent now, and a later ReturnStake must not pay it out again.
  player.stake = 0;
  // Two friends can lose to each other in turn as often as they like.
  bool isOften = player.recoveries.Wait(clock.Now()) > 0;
  player.recovery = won == 0 && !isOften ? Recovery(game) : 0;
  end.recoveryCoins = player.recovery;
  // Has to come before the xp is added below, since FillVault judges the level by user.xp. The
  // winner of a final fills the vault even when this game itself paid nothing.
  if (score.rank == 1 && (won > 0 || isFinal) && game.lbEventId.empty()) FillVault(user);
  CountForQuests(user, game, score, won);
  if (game.gameType != GameType::SnakeAndLadder) {
    if (!isPrivate) {
      // Taken from the score and before FillChests, so boosters for kills and goals don't raise
      // the xp. The player's own multiplier is applied afterwards to the whole sum.
      end.xp =
          game.KillXp * score.kills + game.GoalXp * score.goals + (score.rank > 0 ? kPlayedXp : 0);
    }
    if (!isPrivate && game.gameType == GameType::Ludo) FillChests(user, end);
    end.xp *= player.XpMultiplier(clock);
    user.xp += end.xp;
    // Make comes first so that gameStat is there for the next line.
    Count(user.gameStat.Make(), game, score, won);
    user.gameStat->goalCount += end.goalCount;  // unlike kills, with what boosters added
  }
  if (score.rank == 1) end.selfClubPoints = ClubPoints(user, game);
  if (user.userClubData) user.userClubData->clubPoints += end.selfClubPoints;
  end.killBoosterLeft = user.killBoosterLeft;
  end.goalBoosterLeft = user.goalBoosterLeft;
  // Read only after CountForQuests, so that the answer shows the progress made in this game.
  ShowQuests(user, end);
  return end;
}

}  // namespace server
