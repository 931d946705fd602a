#pragma once

namespace server {

class Clock;
struct Player;

// Adds what the player's islands have yielded since the last time.
void MineGems(const Clock& clock, Player& player);

}  // namespace server
