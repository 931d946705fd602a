#pragma once

namespace game {

// From rewards to the lobby's dice, as soon as the lobby is there.
void OpenDicesInLobby();

}  // namespace game
