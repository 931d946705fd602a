/*
 * Keeps the small lobby buttons in step with the player's data and starts what each tap asks for.
 * Events heard while the page is shown refresh single buttons, and OnEnabled refreshes them all,
 * since changes may have passed unheard while it was hidden. The counts are read afresh from the
 * user and the quest manager each time, so nothing is stored here.
 */
#include "home/lobby_buttons.h"

#include <chrono>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/hidden_offers.h"
#include "economy/modals.h"
#include "economy/quest_manager.h"
#include "engine/component_type.h"
#include "engine/phone.h"
#include "engine/phone/browser.h"
#include "foundation/audio_manager.h"
#include "foundation/device_manager.h"
#include "foundation/event_manager.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "social/modals.h"

namespace game {
namespace {

const Components<LobbyButtons> components;

// Of the month, by the phone's own calendar.
bool IsOddDay() {
  using namespace std::chrono;
  // The ticks count from 1 January of year 1, so 0 ticks is that very day. After a 31st comes a
  // 1st, both odd, and the same page stays for two days.
  auto today = sys_days(year(1) / 1 / 1) + floor<days>(wire::DateTime::Ticks(YRTime::LocalTicks()));
  return unsigned(year_month_day(today).day()) % 2 == 1;
}

// Two pages take turns.
std::string PageOfToday() {
  auto& configs = The<ConfigManager>();
  return IsOddDay() ? configs.GetSocialPageLink() : configs.GetInstaPageLink();
}

}  // namespace

void LobbyButtons::OnCreated() {
  ListenWhileShown("spin-config-loaded", this, &LobbyButtons::SpinConfigLoaded);
  ListenWhileShown("spin-count-update", this, &LobbyButtons::SpinCountUpdate);
  ListenWhileShown("quest-reward", this, &LobbyButtons::OnQuestReward);
  ListenWhileShown("hide-newbie-offer", this, &LobbyButtons::HideNewbieIcon);
  // New user data can change every button, so it takes the same way as showing the page.
  ListenWhileShown("user-get", this, &LobbyButtons::OnEnabled);
}

void LobbyButtons::OnEnabled() {
  SpinConfigLoaded();
  OnQuestReward();
  bool hasOffer = CurrentUser().newbieOffer && !YRPlayerPrefs::GetBool(HiddenOffers::Newbie);
  newbieOffer->SetActive(hasOffer);
  // The link comes from the configs; while it is empty or of another form, there is nothing to
  // open and the button stays hidden.
  followBtn->SetActive(PageOfToday().starts_with("https://"));
}

void LobbyButtons::SpinConfigLoaded() {
  // Exactly one of the two buttons is active: a null config shows the rating, any other the wheel.
  bool isKnown = The<ConfigManager>().GetSpinConfig() != nullptr;
  spinBtn->SetActive(isKnown);
  rateBtn->SetActive(!isKnown);
  SpinCountUpdate();
}

void LobbyButtons::SpinCountUpdate() { spinCount->UpdateCount(CurrentUser().GetSpinCount()); }

void LobbyButtons::OnQuestReward() {
  collectCount->UpdateCount(The<QuestManager>().GetCollectableCount());
}

void LobbyButtons::HideNewbieIcon() {
  newbieOffer->SetActive(false);
  // OnEnabled reads this flag, so the offer stays hidden when the page is shown again, even if the
  // user data still has it.
  YRPlayerPrefs::SetBool(HiddenOffers::Newbie, true);
  // A sale may take its turn.
  The<UserManager>().Renew();
}

void LobbyButtons::OpenQuestList() {
  Click();
  modals::OpenQuestModal();
}

void LobbyButtons::OpenMiniGame() {
  Click();
  modals::OpenMiniGame();
}

void LobbyButtons::OpenGemIslandLayer() {
  Click();
  modals::OpenGemIslandLayer();
}

void LobbyButtons::OpenPickCard() {
  Click();
  modals::OpenPickCardLayer();
}

void LobbyButtons::OpenReferral() {
  const UserData& player = CurrentUser();
  Click();
  modals::OpenReferralInfoModal(player.referralBonus, player.gameCode);
}

void LobbyButtons::RateUs() {
  Click();
  The<DeviceManager>().OpenStorePage();
}

void LobbyButtons::OpenFbLike() {
  Click();
  ThePhone().browser->Open(PageOfToday());
}

}  // namespace game
