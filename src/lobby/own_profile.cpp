/*
 * Fills the card from the player's account and game statistics. Most values are plain copies; the
 * total of wins and the win rate are worked out here.
 */
#include "lobby/own_profile.h"

#include "account/user_data.h"

namespace game {

ProfileModalData OwnProfile(const UserData& player) {
  const wire::GameStat& stat = player.gameStat;
  ProfileModalData profile;
  profile.profileName = player.name;
  profile.xp = player.xp;
  profile.gamesWon =
      stat.twoGamesWon + stat.fourGamesWon + stat.privateGamesWon + stat.teamGamesWon;
  profile.gamesPlayed = stat.gamesPlayed;
  // Without a game played there is nothing to divide by, and the rate keeps its default. Otherwise
  // it is a percentage: 3 + 1 + 0 + 1 wins in 20 games give 5 / 20 * 100 = 25.
  if (stat.gamesPlayed > 0) {
    profile.winRate =
        static_cast<float>(profile.gamesWon) / static_cast<float>(stat.gamesPlayed) * 100;
  }
  profile.winStreak = stat.winStreak;
  profile.twoPlayerWins = stat.twoGamesWon;
  profile.fourPlayerWins = stat.fourGamesWon;
  profile.teamWins = stat.teamGamesWon;
  profile.currentGold = player.gold;
  profile.avatarId = player.GetAvatarId();
  profile.countryCode = player.countryCode;
  profile.privateGameWins = stat.privateGamesWon;
  profile.killCount = stat.killCount;
  profile.titanBadge = player.titanBadge;
  profile.tournamentWon = stat.tournamentWon;
  profile.canEdit = true;
  profile.gameCode = player.gameCode;
  // Outside a club these three fields keep their defaults.
  if (player.clubData) {
    profile.clubName = player.clubData->ClubName;
    profile.badgeID = player.clubData->BadgeID;
    profile.designation = static_cast<int32_t>(player.clubData->designation);
  }
  return profile;
}

}  // namespace game
