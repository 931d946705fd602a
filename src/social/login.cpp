#include "account/moments.h"
#include "account/user_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "social/chat_manager.h"
#include "social/club_manager.h"
#include "social/friends_manager.h"
#include "social/picture_store.h"
#include "social/profile_manager.h"
#include "social/toast_manager.h"
#include "wire/account/user_payload.h"

// The people around a player who logs in or out.
namespace game {
namespace {

// The player's own picture is fetched anew once a day.
void RefreshOwnPicture(const std::string& fbid) {
  int64_t now = YRTime::UnixTimeNow();
  int64_t fetched = YRPlayerPrefs::GetPastTime(Prefs::SelfPic);
  if (fetched != 0 && now < fetched + YRTime::ONE_DAY) return;
  YRPlayerPrefs::SetLong(Prefs::SelfPic, now);
  if (fetched == 0) return;
  The<PictureStore>().Forget(fbid);
}

const Hearer findFriends(playerFetched, [](const wire::UserPayload& payload) {
  auto& friends = The<FriendsManager>();
  friends.SetGameBuddy(payload.gameBuddy);
  The<ProfileManager>().ChangeOwnAgain();
  if (payload.fbid.empty()) return friends.FetchStatus();
  friends.LoadFriends();
  RefreshOwnPicture(payload.fbid);
});

// The phone hides whoever plays on it, but the server may know that of another player alone, or not
// have heard of it before the game was closed.
const Hearer stayHidden(playerArrived, [] {
  if (YRPlayerPrefs::GetBool(Prefs::HideOnlineStatus)) The<FriendsManager>().TellHiding();
});

// Before the login the server doesn't know whose they are.
const Hearer sendLinesAgain(playerArrived, [] { The<FriendsManager>().sentLines.SendAgain(); });

const Hearer forgetPeople(loggedOut, [] {
  The<ToastManager>().Reload();
  The<FriendsManager>().Reload();
  The<ProfileManager>().Reload();
  The<ChatManager>().Reload();
  auto& clubs = The<ClubManager>();
  clubs.ClearAllData();
  clubs.SetAcceptedClubName({});
});

}  // namespace
}  // namespace game
