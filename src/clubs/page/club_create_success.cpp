/*
 * Lets the founder of a club invite friends, opening the friend picker for club invitations unless
 * the network check stops it.
 */
#include "clubs/page/club_create_success.h"

#include "engine/component_type.h"
#include "net/modals.h"
#include "social/friend_list_type.h"
#include "social/modals.h"

namespace game {
namespace {

const Components<ClubCreateSuccess> components;

}  // namespace

void ClubCreateSuccess::OnClickInviteBtn() {
  if (modals::CanShowNetworkError(true)) return;
  modals::OpenFriendPicker(FriendListType::ClubInvite, "LOGIN_WITH_FB", "INVITE", "INVITE_FRIENDS");
}

}  // namespace game
