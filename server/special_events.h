#pragma once

#include "server/clock.h"
#include "wire/economy/purchase.h"

namespace server {

struct Player;

// The special event comes round again and again: announced for a while, then open for some days.

// Tells a player who logs in what is on, and gives the first ammunition to newcomers.
// What they have reached in the one before and not taken comes to them.
void JoinSpecialEvent(const Clock& clock, Player& player);
// Of the event's description. It holds times that count from the moment it was sent, so that every
// login needs a new one.
int32_t SpecialEventVersion(const Clock& clock);
// The event that is announced or open. Tournaments promise ammunition for it.
wire::Text PresentSpecialEvent(const Clock& clock);
// The event at which ammunition can be shot, and for which captures count; empty while none is
// open.
wire::Text OpenSpecialEvent(const Clock& clock);
// Sells the royal pass or a pack of ammunition. False for any other package.
bool SellEventPackage(const Clock& clock, Player& player, wire::CompletePurchaseAck& ack);

}  // namespace server
