/*
 * Notes the time of sending for each friend under a key made from the fbid, then sends all of them
 * to the server in one message.
 */
#include "social/send_spins.h"

#include "account/user_data.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/network.h"
#include "wire/economy/spin.h"

namespace game {

void SendSpins(const std::vector<std::string>& friends) {
  wire::SendSpin spins{.fbid = CurrentUser().fbid};
  for (const std::string& fbid : friends) {
    YRPlayerPrefs::SetLong("SW:" + fbid, YRTime::UnixTimeNow());
    spins.friends.push_back(fbid);
  }
  Network::Send("us", "SS", spins);
}

}  // namespace game
