#include "social/friends_manager.h"

#include "account/user_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/network.h"

namespace game {

void FriendsManager::LoadFriends() { FetchStatus(); }

void FriendsManager::SetGameBuddy(const wire::OrderedMap<wire::Text, wire::Text>& buddies) {
  for (const auto& [fbid, text] : buddies) {
    size_t nameAt = text.find(':');
    size_t avatarAt = text.rfind(':');
    if (nameAt == text.npos || nameAt == avatarAt) continue;
    gameBuddies[fbid] = {.name = text.substr(nameAt + 1, avatarAt - nameAt - 1),
                         .avatarId = text.substr(avatarAt + 1),
                         .fbid = fbid,
                         .userId = text.substr(0, nameAt)};
  }
}

bool FriendsManager::IsFbFriend(std::string_view fbid) const {
  return !fbid.empty() && fbFriends.contains(fbid);
}

bool FriendsManager::IsGameBuddy(std::string_view fbid) const {
  return !fbid.empty() && gameBuddies.contains(fbid);
}

void FriendsManager::FetchStatus() {
  auto* users = UserManager::Instance();
  const UserData* player = users ? users->userData.get() : nullptr;
  if (!player || YRPlayerPrefs::GetBool(Prefs::HideOnlineStatus)) return;
  Network::Send("st", "SG",
                wire::StatusGet{.fbid = player->fbid,
                                .gameBuddy = !gameBuddies.empty(),
                                .clubid = player->clubData ? player->clubData->clubCode : ""});
}

void FriendsManager::StatusUpdate(const wire::StatusUpdate& update) {
  for (Friends* friends : {&fbFriends, &gameBuddies}) {
    for (auto& [fbid, person] : *friends) {
      const wire::Text* status = update.list.Get(fbid);
      if (status) {
        person.online = !status->starts_with("0");
      } else if (update.refresh) {
        person.online = false;
      }
    }
  }
}

void FriendsManager::ClubStatusUpdate(
    const wire::OrderedMap<wire::Text, wire::Box<wire::ClubStatus>>& status) {
  friendClubStatus = status;
}

void FriendsManager::ReadLobbyChats() {
  auto* users = UserManager::Instance();
  if (!users || !users->userData) return;
  users->userData->AddStoredChats({});
  users->userData->FetchLobbyChats();
}

void FriendsManager::WriteLobbyChats() {}

void FriendsManager::Reload() {
  fbFriends.clear();
  gameBuddies.clear();
  friendClubStatus.clear();
}

}  // namespace game
