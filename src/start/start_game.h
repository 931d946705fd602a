#pragma once

namespace engine {
class World;
}

namespace game {

using namespace engine;

// Begins the game in a new world.
void StartGame(World& world);

}  // namespace game
