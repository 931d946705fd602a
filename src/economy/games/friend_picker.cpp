/*
 * Opens the friend list once a Facebook login and then the friend permission are there; whichever
 * is missing first gets its own dialog instead.
 */
#include "economy/games/friend_picker.h"

#include "account/user_manager.h"
#include "social/modals.h"

namespace game {

void OpenFriendPicker(FriendListType type, const std::string& heading) {
  auto& users = The<UserManager>();
  if (!users.IsFbConnected(true)) return modals::OpenFacebookBenefits(heading);
  if (!users.HasFriendListPermission()) return modals::OpenFacebookPermission("ALLOW_ACCESS");
  modals::OpenSimpleFriendList(type, heading, "", "SEND", "0");
}

}  // namespace game
