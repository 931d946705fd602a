/*
 * Copies the badge and name from the user's club data whenever the component is enabled, so a
 * later change shows at the next enabling.
 */
#include "clubs/own_club.h"

#include "account/user_manager.h"
#include "engine/component_type.h"

namespace game {
namespace {

const Components<OwnClub> components;

}  // namespace

void OwnClub::OnEnabled() {
  const UserData* player = The<UserManager>().GetUser();
  if (!player || !player->clubData) return;
  badge->SetBadgeIconByID(player->clubData->BadgeID);
  clubName->SetLangText(player->clubData->ClubName);
}

}  // namespace game
