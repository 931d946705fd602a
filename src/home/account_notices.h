#pragma once

namespace game {

class UserData;

// Notices about the account, which open at once.
void ShowBan(const UserData& player);
void ShowUpdate(const UserData& player);

}  // namespace game
