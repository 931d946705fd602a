/*
 * Turns notices of the server into a dialog, an invite on offer or a new magic roll. The functions
 * that take data parse it with Read and return quietly when there is no payload or no user yet.
 * Invites are also dropped when ToastManager has shown the same id before.
 */
#include "net/server_notices.h"

#include "account/user_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "home/invites.h"
#include "social/toast_manager.h"
#include "wire/economy/magic_roll.h"
#include "wire/json.h"
#include "wire/social/club_roles.h"
#include "wire/social/game_invite.h"

namespace game::notices {
namespace {

// Callers must test the box before they use it, since a message may come without a payload.
template <class Payload>
wire::Box<Payload> Read(std::string_view data) {
  wire::Message<Payload> message;
  wire::FromJson(data, message);
  return std::move(message.Payload);
}

}  // namespace

void OnSecondConnection() {
  The<ModalManager>().OpenCommonModal({.greenBtnAction = [](Button*) { World::Current()->Quit(); },
                                       .greenBtnName = "CLOSE",
                                       .heading = "ERROR",
                                       .message = "MULTIPLE_CONN"});
}

void OnGameInvite(std::string_view data) {
  auto invite = Read<wire::Invite>(data);
  if (!invite || !The<UserManager>().GetUser() || The<ToastManager>().HasShownInvite(invite->id))
    return;
  invites::OfferGame(*invite, invites::Source::Server);
}

void OnClubInvite(std::string_view data) {
  auto invite = Read<wire::ClubInvite>(data);
  if (!invite || !The<UserManager>().GetUser() ||
      The<ToastManager>().HasShownClubInvite(invite->id))
    return;
  invites::OfferClub(*invite);
}

void OnMagicRoll(std::string_view data) {
  auto roll = Read<wire::ReceiveMagicRoll>(data);
  UserData* player = The<UserManager>().GetUser();
  if (!roll || roll->sender.empty() || !player || player->magicRolls.IsNull()) return;
  // A full store drops the roll: with a cap of 10, the tenth is still taken and an eleventh is
  // not.
  if (player->GetMagicRollsCount() >= player->GetStorageCap()) return;
  player->magicRolls.push_back(roll->sender);
  // Raised after the roll is stored, so that handlers find it in the list.
  Raise("mr-count-update");
  Raise("mr-receive");
}

}  // namespace game::notices
