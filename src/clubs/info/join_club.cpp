/*
 * Turns a club away when it is full or the network check stops it, otherwise sends the join
 * request and announces it with an event; the button's word depends on whether the club is closed.
 */
#include "clubs/info/join_club.h"

#include "account/user_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "net/modals.h"
#include "net/network.h"
#include "wire/social/club_join.h"

namespace game {

bool AskToJoin(const wire::ClubData& club) {
  if (modals::CanShowNetworkError(true)) return false;
  // At the limit counts as full: with a maximum of 50, size 49 passes and 50 does not.
  if (club.size >= CurrentUser().clubMaxMembers) {
    FloatMessage("CLUB_FULL");
    return false;
  }
  Network::Send("us", "CJR", wire::ClubInviteAccept{.clubCode = club.clubCode, .senderUserID = ""});
  Raise("joining-state", "1");
  return true;
}

const char* JoinTag(wire::ClubType type) {
  return type == wire::ClubType::CLOSE ? "REQUEST" : "JOIN";
}

}  // namespace game
