#pragma once

#include <cstdint>

#include "foundation/singleton.h"

namespace game {

// What a waiting popup is.
enum class WaitlistType : int32_t {
  None = 0,
  Action = 1,
  GameInvite = 2,
  Levelup = 3,
  DiceReceive = 4,
  ChestBox = 5,
  KillToken = 6,
  Token = 7,
  LbEventShowReward = 8,
  PurchaseComplete = 9,
  InAppReview = 10,
  TeachUndo = 11,
  League = 12,
  KillChestFullTutorial = 13,
  DiceUnlockTutorial = 14,
  DiceFaceReward = 15,
  LobbyChatToast = 16,
  KillChestAlert = 17,
  KillChestFinalAlert = 18,
};

// Lets the popups of the lobby appear one after the other.
class WaitlistManager : public Singleton<WaitlistManager> {
 public:
  // While set, no popup appears.
  bool tempPause = false;

  int GetCountByType(WaitlistType type) const;
  // Whether the first popup is of this type.
  bool AnyHighPriorityWaitlist(WaitlistType type) const;
};

}  // namespace game
