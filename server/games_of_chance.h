#pragma once

namespace server {

struct Player;

// A friend whom nobody knows gives a spin and a magic roll each day, so that nobody is left out.
void BringDailyGifts(Player& player);

}  // namespace server
