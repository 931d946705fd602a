#pragma once

namespace game {

// The player was fetched anew, after a break or because something had run out. Screens that waited
// for an answer that was lost begin anew, and so do those that follow the player.
void RenewScreens();

}  // namespace game
