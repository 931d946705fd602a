#include "server/buddies.h"

#include "server/handlers.h"
#include "server/server.h"
#include "wire/social/buddy.h"

namespace server {
namespace {

void Remember(wire::UserPayload& user, const wire::UserPayload& buddy) {
  if (buddy.fbid.empty()) return;
  user.gameBuddy[buddy.fbid] = buddy.userId + ":" + buddy.name + ":" + buddy.avatarId;
}

void Remove(Session& session, const wire::RemoveBuddyUserserver& former) {
  wire::UserPayload& me = session.Me().user;
  Player* buddy = session.server.players.Find(former.buddyFbid, "");
  if (buddy && !former.buddyFbid.empty()) return Part(me, buddy->user);
  me.gameBuddy.erase(former.buddyFbid);
}

const Handlers buddies = {
    {"us", "RB", Decoded<Remove>},
};

}  // namespace

void Befriend(wire::UserPayload& one, wire::UserPayload& other) {
  Remember(one, other);
  Remember(other, one);
}

void Part(wire::UserPayload& one, wire::UserPayload& other) {
  one.gameBuddy.erase(other.fbid);
  other.gameBuddy.erase(one.fbid);
}

}  // namespace server
