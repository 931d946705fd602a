#pragma once

namespace game {

class BaseModal;

// Closes a dialog of rewards. At a table it leads to the lobby instead, and returns false.
bool CloseInLobby(BaseModal& rewards);
// From rewards to the lobby's dice, as soon as the lobby is there.
void OpenDicesInLobby();

}  // namespace game
