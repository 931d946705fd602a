#pragma once

#include "server/clubs/clubs.h"

namespace server {

// A member gives what a request asks for. The receiver gets it at once; the donor's own stock is
// the caller's business.
void GiveTo(Server& server, Club& club, const wire::MemberData& donor,
            wire::ClubChatMessage& request);
// What one member gives to such a request, less where it needs less.
int ShareOf(const wire::ClubChatMessage& request);
// A member has bought gems for the others.
void PostOffer(Server& server, Club& club, const wire::MemberData& buyer, int gemsForEach,
               int shares);
// Tells the player what others have given to them while they were away.
void ShowGifts(Session& session);

}  // namespace server
