/*
 * Decides whether to ask for a rating now, and how. CheckAndShowReviewPopup weighs the kind of
 * frequency, the player's index and the pause, and ShowPopup then opens the game's dialog or
 * starts the store's prompt. That prompt takes two steps: Prepare, and later OnPrepared, which
 * shows it and saves the time that CanShowPopup measures from.
 */
#include "account/app_review_manager.h"

#include <algorithm>

#include "account/modals.h"
#include "account/user_manager.h"
#include "engine/phone.h"
#include "engine/phone/device_facts.h"
#include "engine/phone/review_prompt.h"
#include "foundation/locale_manager.h"
#include "foundation/prefs.h"
#include "foundation/singleton_steps.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/network.h"
#include "wire/account/profile.h"

namespace game {

template class Singleton<AppReviewManager>;

namespace {

constexpr int kLimited = 0;
constexpr int kAlways = 1;
constexpr int kLastTime = 4;
constexpr int64_t kSecondsInUnit = 300;

}  // namespace

Routine AppReviewManager::CheckAndShowReviewPopup(int popupType, int frequencyType) {
  const UserData* player = The<UserManager>().GetUser();
  if (!player) co_return;
  int index = player->appReviewFreqIndex;
  if (frequencyType == kAlways) {
    // This kind looks at neither the index nor the pause, and leaves the index as it is.
    ShowPopup(popupType);
  } else if (frequencyType == kLimited && index <= kLastTime && CanShowPopup(index)) {
    // Indexes 0 to 4 pass, so there are five times at most: the last one sends 5, which fails the
    // check from then on.
    Network::Send("us", "APRF", wire::AppReviewFreqUpdate{.appReviewFreqIndex = index + 1});
    ShowPopup(popupType);
  }
  co_await NextFrame();
}

bool AppReviewManager::CanShowPopup(int freqIndex) const {
  // An index below 0 counts as 0, and one above 5 as 5. Index 3 asks for 3 * 300 = 900 seconds
  // since the saved time.
  size_t time = std::clamp<size_t>(std::max(freqIndex, 0), 0, intervals.size() - 1);
  return YRTime::UnixTimeNow() >=
         YRPlayerPrefs::GetPastTime(Prefs::LastReviewPopupTime) + intervals[time] * kSecondsInUnit;
}

void AppReviewManager::ShowPopup(int popupType) {
  if (popupType == 0) return LaunchInAppReview();
  modals::OpenRateusModal(Localized("LOVING_XYZ", "XYZ", ThePhone().device->AppName()),
                          "RATE_US_MSG");
}

void AppReviewManager::LaunchInAppReview() {
  isPreparing_ = true;
  ThePhone().review->Prepare({*this, [this](bool ready) { OnPrepared(ready); }});
}

void AppReviewManager::OnPrepared(bool ready) {
  // The exchange clears the flag in any case, so a second call for the same preparation does
  // nothing.
  if (!std::exchange(isPreparing_, false) || !ready) return;
  // The store takes its time, and whoever plays again by then is asked another time.
  if (World::Current()->ActiveScene() != "HomeScene") return;
  ThePhone().review->Show({});
  // Saved only when the prompt is shown, so a preparation that failed or came too late starts no
  // new pause.
  YRPlayerPrefs::SetLong(Prefs::LastReviewPopupTime, YRTime::UnixTimeNow());
}

}  // namespace game
