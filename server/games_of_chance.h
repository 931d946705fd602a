#pragma once

namespace server {

class Clock;
struct Player;

// A friend whom nobody knows gives a spin and a magic roll each day, so that nobody is left out.
void BringDailyGifts(const Clock& clock, Player& player);

}  // namespace server
