#pragma once

namespace server {

struct Player;

// Adds what the player's islands have yielded since the last time.
void MineGems(Player& player);

}  // namespace server
