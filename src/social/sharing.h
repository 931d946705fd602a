#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/ref.h"
#include "wire/social/share_link.h"

namespace game {

using namespace engine;

// Invitations that leave the game: texts with a link that brings whoever opens it to the player's
// table, to the club, or to the game itself.
namespace sharing {

struct Invitation {
  std::string message;
  wire::DeepLinkPayload payload;
};

// None without a club to invite to. Every kind but those of a table and a club invites to the game.
std::optional<Invitation> MakeInvitation(wire::DeepLinkType type);

// Hands over the invitation with its link, or without one where none can be made.
using Share = std::function<void(const std::string& message, const std::string& url)>;
// Ends with its owner.
void MakeLink(Target& owner, const Invitation& invitation, Share share);

}  // namespace sharing

}  // namespace game
