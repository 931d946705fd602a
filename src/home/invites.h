#pragma once

#include <cstdint>

namespace wire {
struct ClubInvite;
struct Invite;
}  // namespace wire

namespace game {

// Invites of other players. Each becomes a toast in front of all others, and nothing else happens
// before the player taps it.
namespace invites {

// How an invite came here. Accepting one does slightly different things to the running game.
enum class Source : int32_t { Server, Push, Link };

// False when the invite is not meant for this player, or nobody is logged in.
bool OfferGame(const wire::Invite& invite, Source source);
bool OfferClub(const wire::ClubInvite& invite);

}  // namespace invites

}  // namespace game
