#pragma once

namespace engine {
class World;
}

namespace game {

// Begins the game in a new world.
void StartGame(engine::World& world);

}  // namespace game
