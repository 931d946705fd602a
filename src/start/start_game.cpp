/*
 * Enters the game by loading the splash scene into the given world.
 */
#include "start/start_game.h"

#include "engine/world.h"

namespace game {

void StartGame(World& world) { world.LoadScene("SplashScene"); }

}  // namespace game
