/*
 * Finds a profile by the first id that is filled: fbid, then userId, then gameCode. An unknown one
 * opens an empty modal that sends the question itself. A known one is shown at once and asked for
 * again when older than kNew: 61 seconds asks, 60 doesn't.
 */
#include "social/profile/open_profile.h"

#include "foundation/yr_time.h"
#include "net/network.h"
#include "social/modals.h"
#include "social/profile/profile_card.h"
#include "social/profile_manager.h"

namespace game {

void OpenProfileOf(const wire::GetProfile& who) {
  constexpr int64_t kNew = 60;
  auto& profiles = The<ProfileManager>();
  auto known = !who.fbid.empty()     ? profiles.GetProfileByFbid(who.fbid)
               : !who.userId.empty() ? profiles.GetProfileByUserId(who.userId)
                                     : profiles.GetProfileByGameCode(who.gameCode);
  auto ask = [who] { Network::Send("us", "GP", who); };
  if (!known) return modals::OpenProfileModal(ask);
  modals::OpenProfileModal(CardOf(*known));
  // What is known gets old while they play.
  if (YRTime::UnixTimeNow() - known->time > kNew) ask();
}

}  // namespace game
