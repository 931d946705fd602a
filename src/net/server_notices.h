#pragma once

#include <string_view>

namespace game {

// What the server tells the player out of the blue. Each takes the whole text of its message.
// Before the player is known, invites and gifts are dropped.
namespace notices {

// The account is used on another device: this one is done.
void OnSecondConnection();
void OnGameInvite(std::string_view data);
void OnClubInvite(std::string_view data);
// A friend has sent a magic roll.
void OnMagicRoll(std::string_view data);

}  // namespace notices

}  // namespace game
