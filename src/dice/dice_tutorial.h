#pragma once

namespace game {

class UserData;

// Whether the player is being shown how to collect their first dice. It is kept for the next start.
void SetDiceTutorial(UserData& player, bool isOn);

}  // namespace game
