/*
 * Merges a player's statistics with their record at this table into one profile card, and works
 * out which buddy action the card may offer.
 */
#include "table/player_card.h"

#include "rules/game_data.h"
#include "rules/player_data.h"
#include "social/friends_manager.h"
#include "wire/table/player_stat.h"

namespace game {

ProfileModalData CardOf(const wire::PlayerStat& stat, const rules::PlayerData& player) {
  FriendsManager& friends = The<FriendsManager>();
  ProfileModalData card;
  card.profileName = stat.name;
  card.xp = stat.xp;
  card.gamesWon = stat.twoGamesWon + stat.fourGamesWon + stat.teamGamesWon + stat.privateGamesWon;
  card.gamesPlayed = stat.gamesPlayed;
  // In percent: 5 wins in 20 games give 25. Without any game the rate keeps its default, which
  // avoids a division by zero.
  if (card.gamesPlayed > 0) card.winRate = 100.f * float(card.gamesWon) / float(card.gamesPlayed);
  card.winStreak = stat.winStreak;
  card.twoPlayerWins = stat.twoGamesWon;
  card.fourPlayerWins = stat.fourGamesWon;
  card.teamWins = stat.teamGamesWon;
  card.privateGameWins = stat.privateGamesWon;
  card.tournamentWon = stat.tournamentsWon;
  card.currentGold = stat.coins;
  card.avatarId = stat.avatarId;
  card.profilePicURL = stat.profilePicUrl;
  card.countryCode = stat.countryCode;
  card.killCount = stat.killCount;
  card.titanBadge = stat.titanBadge;
  card.gameCode = stat.gameCode;
  card.clubName = stat.clubName;
  card.badgeID = stat.badgeID;
  card.designation = stat.designation;
  card.index = player.index;
  card.fbid = player.fbid;
  card.canRemoveBuddy = friends.IsGameBuddy(player.fbid);
  // Adding is offered to somebody who is neither kind of friend yet, has not declined and is still
  // at the table. It excludes removing, so the two flags are never both true.
  card.canAddBuddy = !card.canRemoveBuddy && !friends.IsFbFriend(player.fbid) &&
                     !player.buddyDeclined && player.playerState != rules::PlayerState::Left;
  return card;
}

}  // namespace game
