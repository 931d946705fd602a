#include "social/friends_manager.h"

#include <sstream>

#include "account/user_manager.h"

namespace game {

void FriendsManager::LoadFriends() { FetchStatus(); }

void FriendsManager::SetGameBuddy(const wire::OrderedMap<wire::Text, wire::Text>& buddies) {
  for (const auto& [fbid, text] : buddies) {
    std::istringstream parts(text);
    FriendScrollData buddy{.fbid = fbid};
    for (std::string* part : {&buddy.userId, &buddy.name, &buddy.avatarId}) {
      std::getline(parts, *part, ':');
    }
    gameBuddies[fbid] = buddy;
  }
}

bool FriendsManager::IsFbFriend(std::string_view fbid) const {
  return !fbid.empty() && fbFriends.contains(fbid);
}

bool FriendsManager::IsGameBuddy(std::string_view fbid) const {
  return !fbid.empty() && gameBuddies.contains(fbid);
}

void FriendsManager::ReadLobbyChats() {
  auto& users = The<UserManager>();
  if (!users.userData) return;
  users.userData->AddStoredChats({});
  users.userData->FetchLobbyChats();
}

void FriendsManager::WriteLobbyChats() {}

void FriendsManager::Reload() {
  fbFriends.clear();
  gameBuddies.clear();
  friendsActive = 0;
}

}  // namespace game
