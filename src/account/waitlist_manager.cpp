/*
 * Answers every question as if no popup were waiting, whatever the type.
 */
#include "account/waitlist_manager.h"

namespace game {

int WaitlistManager::GetCountByType(WaitlistType) const { return 0; }

bool WaitlistManager::AnyHighPriorityWaitlist(WaitlistType) const { return false; }

}  // namespace game
