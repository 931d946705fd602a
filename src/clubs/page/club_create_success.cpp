#include "clubs/page/club_create_success.h"

#include "economy/games/friend_picker.h"
#include "engine/component_type.h"
#include "net/modals.h"

namespace game {
namespace {

const Components<ClubCreateSuccess> components;

}  // namespace

void ClubCreateSuccess::OnClickInviteBtn() {
  if (modals::CanShowNetworkError(true)) return;
  OpenFriendPicker(FriendListType::ClubInvite, "INVITE_FRIENDS");
}

}  // namespace game
