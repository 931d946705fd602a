/*
 * Writes the flag to the player in memory and to the stored preferences, so that both agree.
 */
#include "dice/dice_tutorial.h"

#include "account/user_data.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"

namespace game {

void SetDiceTutorial(UserData& player, bool isOn) {
  player.eligibleForDiceRewardTutorial = isOn;
  YRPlayerPrefs::SetInt(Prefs::EligibleForDiceRewardTutorial, isOn);
}

}  // namespace game
