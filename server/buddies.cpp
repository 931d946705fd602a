/*
 * Keeps the lists of buddies that players have of each other, and hands over dice faces sent by
 * friends. A list maps the buddy's fbid to a short text about them, so Befriend and Part change
 * both sides, while RenewBuddies refreshes the texts of one player. Faces wait in the player's own
 * record until GiveFacesFromFriends moves them into the user data and tells the client.
 */
#include "server/buddies.h"

#include <algorithm>
#include <utility>

#include "server/dices.h"
#include "server/handlers.h"
#include "server/login.h"
#include "server/server.h"
#include "wire/social/buddy.h"

namespace server {
namespace {

wire::Text Describe(const wire::UserPayload& buddy) {
  std::string name = buddy.name;
  // Colons separate the three parts, so one within the name would shift them: "A:B" becomes "A B".
  std::ranges::replace(name, ':', ' ');
  return buddy.userId + ":" + name + ":" + buddy.avatarId;
}

void Remember(wire::UserPayload& user, const wire::UserPayload& buddy) {
  // The fbid is the key, so a buddy without one leaves no entry.
  if (!buddy.fbid.empty()) user.gameBuddy[buddy.fbid] = Describe(buddy);
}

void Remove(Session& session, const wire::RemoveBuddyUserserver& former) {
  wire::UserPayload& me = session.Me().user;
  Player* buddy = session.server.players.Find(former.buddyFbid, "");
  // With nobody to be found, only the player's own entry can go.
  if (!buddy || former.buddyFbid.empty()) {
    me.gameBuddy.erase(former.buddyFbid);
    return;
  }
  Part(me, buddy->user);
  Session* online = session.server.Find(buddy->user.userId);
  // A table is kept after its game.
  const auto& room = session.server.tables.GuestOf(*buddy).room;
  // In the middle of a game the other one isn't sent the new account.
  bool isPlaying = room && room->State() != wire::GameState::Over;
  if (online && !isPlaying) ShowAccount(*online);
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

void RenewBuddies(Session& session) {
  for (auto& [fbid, known] : session.Me().user.gameBuddy) {
    // Writes through the reference. Who can't be found keeps the old text.
    if (const Player* buddy = session.server.players.Find(fbid, "")) known = Describe(buddy->user);
  }
}

// The client counts them by itself, so they may not be in what it was told before.
void GiveFacesFromFriends(Session& session) {
  Player& me = session.Me();
  if (me.faces.empty()) return;
  for (const auto& face : me.faces) GiveFaces(me.user, face.DiceId, face.FaceId, 1);
  // Emptied before sending, so that a second call doesn't hand out the same faces.
  auto given = std::exchange(me.faces, wire::List<wire::DiceReceived>::Empty());
  session.Send("us", "SD", given);
  // Undoes the gift, and only faces that could be taken back wait again; one that is gone by then
  // would otherwise be given twice.
  session.IfLost([&me, given] {
    for (const auto& face : given) {
      if (TakeFaceBack(me.user, face.DiceId, face.FaceId)) me.faces.push_back(face);
    }
  });
}

}  // namespace server
