#pragma once

namespace game {

class UserData;

// Notices about the account, which open at once. Each is told whether the player may go on to the
// lobby by its caller.
void ShowBan(const UserData& player);
void ShowUpdate(const UserData& player);

}  // namespace game
