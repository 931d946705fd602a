#include "social/gift_due.h"

#include <cstdint>

#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"

namespace game {

bool IsGiftDue(FriendListType gift, const std::string& fbid) {
  constexpr int64_t kDay = 82'800;  // an hour less, so that the time of day does not wander
  const char* kind = gift == FriendListType::SendSpin    ? "SW:"
                     : gift == FriendListType::MagicRoll ? "MR:"
                                                         : nullptr;
  if (!kind) return true;
  return YRPlayerPrefs::GetPastTime(kind + fbid) + kDay < YRTime::UnixTimeNow();
}

}  // namespace game
