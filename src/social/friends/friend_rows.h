#pragma once

#include <memory>
#include <string>

#include "foundation/base_scroll_data.h"
#include "social/friend_list_type.h"
#include "social/friends_manager.h"

namespace game {

enum class FriendType { None = 0, Social = 1, GameBuddy = 2, LobbyChat = 3 };

// A row of the list of friends.
struct FriendRowData : BaseScrollData {
  FriendScrollData person;
  FriendType currentTab = FriendType::None;
  // What the list is for. Without a tag its rows have no button.
  FriendListType listType = FriendListType::NoAction;
  std::string btnName;
  bool clicked = false;  // its action was used since the list was built
};

// Who of the player's friends a list shows.
struct FriendFilter {
  std::string search;   // part of the name
  std::string ownClub;  // whose members are left out

  bool Fits(const FriendScrollData& person) const;
};

// Friends online whom the player often plays with, then the others online, then the rest by name.
ScrollEntries FriendRows(const FriendsManager::Friends& friends, FriendType tab,
                         const FriendFilter& filter);
// Who the player has chatted with, the latest one first.
ScrollEntries ChatRows(const FriendFilter& filter);

}  // namespace game
