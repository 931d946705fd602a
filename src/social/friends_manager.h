#pragma once

#include <string>
#include <string_view>

#include "foundation/singleton.h"
#include "wire/social/presence.h"

namespace game {

// A friend or a game buddy.
struct FriendScrollData {
  std::string name;
  std::string avatarId;
  std::string fbid;
  std::string userId;  // empty for friends of the social network
  bool online = false;
};

// The player's friends of the social network, and the buddies made at tables.
class FriendsManager : public Singleton<FriendsManager> {
 public:
  using Friends = wire::OrderedMap<wire::Text, FriendScrollData>;  // by social-network id

  Friends fbFriends;
  Friends gameBuddies;
  wire::OrderedMap<wire::Text, wire::Box<wire::ClubStatus>> friendClubStatus;
  int friendsActive = 0;  // friends and buddies online now

  // Fetches the friends of the social network.
  void LoadFriends();
  // Texts "user id:name:avatar id" by social-network id.
  void SetGameBuddy(const wire::OrderedMap<wire::Text, wire::Text>& buddies);
  bool IsFbFriend(std::string_view fbid) const;
  bool IsGameBuddy(std::string_view fbid) const;
  // Asks who is online.
  void FetchStatus();
  void StatusUpdate(const wire::StatusUpdate& update);
  void ClubStatusUpdate(const wire::OrderedMap<wire::Text, wire::Box<wire::ClubStatus>>& status);
  // The lobby chats' own file.
  void ReadLobbyChats();
  void WriteLobbyChats();
  void Reload();
};

}  // namespace game
