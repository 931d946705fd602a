#pragma once

#include "wire/account/user_payload.h"

namespace server {

class Session;

// Players who met at a table and stay in touch. Only those with a social network's id can.
void Befriend(wire::UserPayload& one, wire::UserPayload& other);
void Part(wire::UserPayload& one, wire::UserPayload& other);

// They may have another name or picture by now.
void RenewBuddies(Session& session);

// Hands over the faces of dice that friends have sent since the last time.
void GiveFacesFromFriends(Session& session);

}  // namespace server
