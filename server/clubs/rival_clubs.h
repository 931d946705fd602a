#pragma once

#include "server/clubs/clubs.h"
#include "server/rivals.h"

namespace server {

wire::MemberData MemberOf(const Rival& rival);
// The clubs that are there before any player founds one.
void FoundRivalClubs(Clubs& clubs);

}  // namespace server
