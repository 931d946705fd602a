#pragma once

#include <string>
#include <vector>

namespace game {

// A spin of the wheel for each of these friends. They can get the next one tomorrow.
void SendSpins(const std::vector<std::string>& friends);

}  // namespace game
