#include "account/config_manager.h"
#include "account/user_manager.h"
#include "account/waitlist_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/network.h"
#include "wire/economy/magic_roll.h"

// Balances and everything that counts down.
namespace game {

void UserManager::AddCoins(int coins) {
  if (userData) userData->gold += coins;
}

void UserManager::UpdateCoins(int coins) {
  if (userData) userData->gold = coins;
}

void UserManager::UpdateGems(int units) {
  if (userData) userData->gems = units;
}

void UserManager::UpdateClubPoints(int units) {
  if (userData && userData->clubData) userData->clubData->clubPoints = units;
}

void UserManager::UpdateXp(int delta) {
  auto* configs = ConfigManager::Instance();
  auto* waiting = WaitlistManager::Instance();
  if (!userData || !configs || !waiting) return;
  int level = configs->GetLevelForXp(userData->xp);
  userData->xp += delta;
  bool higher = configs->GetLevelForXp(userData->xp) > level;
  if (!higher || waiting->GetCountByType(WaitlistType::Levelup) > 0) return;
  waiting->AddNewWaitlist(
      [this] {
        if (!userData) return;
        int reached = ConfigManager::Instance()->GetLevelForXp(userData->xp);
        ModalManager::Instance()->OpenLevelupModal(reached);
      },
      WaitlistType::Levelup);
}

void UserManager::UpdateTournTimer(int start, int end, int interval) {
  if (!userData) return;
  userData->tournStartTimeLeft = static_cast<float>(start);
  userData->tournStartTimeDisplay = YRTime::UtcAfter(start);
  userData->tournEndTimeLeft = static_cast<float>(end);
  userData->tournEndTimeDisplay = YRTime::UtcAfter(end);
  userData->tournInterval = static_cast<float>(interval);
}

void UserManager::ResetRequestExpiryTime() {
  if (userData) userData->requestTimer = YRTime::UnixTimeNow() + userData->clubRequestTimer;
}

void UserManager::GetLbEventRewards() {
  if (userData && !userData->lbEventId.empty()) {
    Network::Send("us", "LR", wire::Text(userData->lbEventId));
  }
}

void UserManager::SendMagicRoll(const wire::List<wire::Text>& friends) {
  if (!userData) return;
  for (const wire::Text& id : friends) YRPlayerPrefs::SetLong("MR:" + id, YRTime::UnixTimeNow());
  YRPlayerPrefs::Flush();
  Network::Send("us", "SMR", wire::SendMagicRoll{.fbid = userData->fbid, .friends = friends});
}

void UserManager::OnLateUpdate() {}

}  // namespace game
