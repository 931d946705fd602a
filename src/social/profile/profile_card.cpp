/*
 * Turns three sources into the one kind of card that ProfileModal shows: the player's account, a
 * profile from the server, and the statistics of somebody at a table. AddGames and CardOfOther
 * copy what the sources have in common, and each CardOf adds the rest. What a source doesn't tell
 * keeps its default from ProfileModalData.
 */
#include "social/profile/profile_card.h"

#include "account/user_data.h"
#include "rules/player_data.h"
#include "social/friends_manager.h"
#include "wire/account/profile.h"
#include "wire/table/player_stat.h"

namespace game {
namespace {

// Wins are those of the four kinds of games; what the server counts in all has others too.
template <class Games>
void AddGames(ProfileModalData& card, const Games& games) {
  card.twoPlayerWins = games.twoGamesWon;
  card.fourPlayerWins = games.fourGamesWon;
  card.teamWins = games.teamGamesWon;
  card.privateGameWins = games.privateGamesWon;
  card.gamesWon = card.twoPlayerWins + card.fourPlayerWins + card.teamWins + card.privateGameWins;
  card.gamesPlayed = games.gamesPlayed;
  // In percent: 4 wins in 16 games give 25. Without the casts the whole numbers would divide to 0,
  // and without a game played the default stays.
  if (card.gamesPlayed > 0) card.winRate = float(card.gamesWon) / float(card.gamesPlayed) * 100;
  card.winStreak = games.winStreak;
  card.killCount = games.killCount;
}

// Serves both wire::Profile and wire::PlayerStat, which need the same field names for this.
template <class Person>
ProfileModalData CardOfOther(const Person& person) {
  ProfileModalData card;
  AddGames(card, person);
  card.profileName = person.name;
  card.xp = person.xp;
  card.currentGold = person.coins;
  card.avatarId = person.avatarId;
  card.countryCode = person.countryCode;
  card.titanBadge = person.titanBadge;
  card.tournamentWon = person.tournamentsWon;
  card.gameCode = person.gameCode;
  card.clubName = person.clubName;
  return card;
}

}  // namespace

ProfileModalData CardOf(const UserData& player) {
  ProfileModalData card;
  AddGames(card, player.gameStat);
  card.profileName = player.name;
  card.xp = player.xp;
  card.currentGold = player.gold;
  card.avatarId = player.GetAvatarId();
  card.countryCode = player.countryCode;
  card.titanBadge = player.titanBadge;
  card.tournamentWon = player.gameStat.tournamentWon;
  // Set for no other card, so ProfileModal also takes it as the sign that the card is the player's
  // own.
  card.canEdit = true;
  card.gameCode = player.gameCode;
  // Without a club the name stays unset, and ProfileModal shows "NO_CLUB" for an empty one.
  if (player.clubData) {
    card.clubName = player.clubData->ClubName;
    card.badgeID = player.clubData->BadgeID;
    card.designation = int(player.clubData->designation);
  }
  return card;
}

ProfileModalData CardOf(const wire::Profile& profile) {
  ProfileModalData card = CardOfOther(profile);
  card.profilePicURL = profile.profilePicURL;
  card.fbid = profile.fbid;
  card.userId = profile.userId;
  card.badgeID = profile.BadgeID;
  card.designation = int(profile.Designation);
  card.canRemoveBuddy = The<FriendsManager>().IsGameBuddy(card.fbid);
  return card;
}

ProfileModalData CardOf(const wire::PlayerStat& stat, const rules::PlayerData* player) {
  FriendsManager& friends = The<FriendsManager>();
  ProfileModalData card = CardOfOther(stat);
  card.profilePicURL = stat.profilePicUrl;
  card.badgeID = stat.badgeID;
  card.designation = stat.designation;
  // The requests to add or remove a buddy at the table name the person by this index.
  card.index = stat.index;
  // Has to precede the friend checks below, which go by this id.
  if (player) card.fbid = player->fbid;
  card.canRemoveBuddy = friends.IsGameBuddy(card.fbid);
  // Without a player nothing speaks against asking yet. With one, friends from the social network,
  // those who have declined and those who have left are ruled out.
  bool mayAsk = !player || (!friends.IsFbFriend(card.fbid) && !player->buddyDeclined &&
                            player->playerState != rules::PlayerState::Left);
  // A card thus never offers to add and to remove the same person.
  card.canAddBuddy = !card.canRemoveBuddy && mayAsk;
  return card;
}

}  // namespace game
