#pragma once

#include <string>

#include "server/clubs/clubs.h"

namespace server {

class Session;

// Adds a line to the feed of a club, and shows it to the members who read it.
void PostToClub(Server& server, Club& club, const wire::MemberData& writer,
                wire::ClubChatMessage line);
// The line as clients are told it. They have clocks of their own, so it says how many seconds are
// left.
wire::ClubChatMessage ForPhones(const Clock& clock, wire::ClubChatMessage line);
// Has the client read the feed anew, because what it believes of it is wrong.
void ReadAnew(Session& reader);
// What happened to a member: a mark such as "JO", and perhaps who brought it about.
void TellClub(Server& server, Club& club, const wire::MemberData& member, const std::string& event);
// A request or an offer has changed. A request that is complete goes.
void UpdateLine(Server& server, Club& club, wire::ClubChatMessage& line);
// Whether its time is over: requests, invitations and offers have one.
bool HasLapsed(const Clock& clock, const wire::ClubChatMessage& line);
// What members ask each other for.
bool IsRequest(const wire::ClubChatMessage& line);

}  // namespace server
