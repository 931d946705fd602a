#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/worker.h"
#include "foundation/singleton.h"
#include "wire/social/presence.h"
#include "wire/table/game_enums.h"

namespace game {

using namespace engine;

// A friend or a game buddy.
struct FriendScrollData {
  std::string name;
  std::string avatarId;
  std::string fbid;
  std::string userId;  // empty for friends of the social network
  bool online = false;
  wire::GameMode gameMode = wire::GameMode::None;  // of the game that they are in
  wire::MatchType matchType = wire::MatchType::None;
  int level = 0;
  std::string clubName;
  std::string clubCode;
  int clubBadgeId = 0;
  wire::ClubMemDesignation designation = wire::ClubMemDesignation::LEADER;
};

// The player's friends of the social network, and the buddies made at tables.
class FriendsManager : public Singleton<FriendsManager> {
 public:
  using Friends = wire::OrderedMap<wire::Text, FriendScrollData>;  // by social-network id
  using ClubStatuses = wire::OrderedMap<wire::Text, wire::Box<wire::ClubStatus>>;  // the same

  Friends fbFriends;
  Friends gameBuddies;
  ClubStatuses friendClubStatus;
  int friendsActive = 0;  // friends and buddies online now
  // Made since the server was last asked who is online.
  wire::List<wire::Text> newlyAddedGameBuddies;

  // Fetches the friends of the social network.
  void LoadFriends();
  // Texts "user id:name:avatar id" by social-network id.
  void SetGameBuddy(const wire::OrderedMap<wire::Text, wire::Text>& buddies);
  bool IsFbFriend(std::string_view fbid) const;
  bool IsGameBuddy(std::string_view fbid) const;

  // --- Who is online ---
  // Asks half a second later; a player without friends and club has nobody to ask for.
  void FetchStatus();
  // Friends who have just come online idle are offered as opponents.
  void StatusUpdate(const wire::StatusUpdate& update);
  int GetActiveFriendCount() const { return friendsActive; }
  int ResetActiveFriendCount() { return friendsActive = 0; }

  // --- Their clubs ---
  // The server's answer, which stays good for a day.
  void ClubStatusUpdate(const ClubStatuses& statuses);

  // The lobby chats' own file.
  void ReadLobbyChats();
  void WriteLobbyChats();
  void Reload();

 private:
  void SendStatusQuery(const wire::Text& clubCode);
  // Takes the clubs from the phone's own file, or asks the server when that is too old.
  void RefreshClubStatuses();
  void UpdateFriendsClubStatus(const ClubStatuses& statuses);

  Worker files_;
};

}  // namespace game
