/*
 * Shows the films as a row of buttons, of which only the next one can be started. A tap goes from
 * the button to the layer's Watch, which asks for the film and then claims its reward; the answer
 * comes to OnRewardsReceived, which lets the currency fly or opens the chest. UpdateButtons draws
 * the whole row from the user's adNum and from what ad_ and claim_ still await, so it can run at
 * any moment in between.
 */
#include "economy/rewards/rewarded_ads_layer.h"

#include <algorithm>
#include <utility>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/chests/filled_chest.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/widgets/currency_flight.h"
#include "foundation/yr_time.h"
#include "net/network.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/chest.h"

namespace game {
namespace {

using wire::GameCurrencyType;

const Components<RewardedAdsLayer, RewardedAdsBtn> components;

int FilmsOffered() {
  // A shorter list of rewards lowers the number, so that the cinema can still be exhausted.
  return std::min(RewardedAdsLayer::kAds,
                  int(The<ConfigManager>().GetAdRewardConfig().elements.size()));
}

}  // namespace

// --- A film ---

void RewardedAdsBtn::Show(const wire::AdReward* reward, State state) {
  bool isChest = reward && reward->type == GameCurrencyType::Chest;
  bool isGems = reward && reward->type == GameCurrencyType::Gem;
  picture->SetSprite(isChest  ? "Sprites/chests/film"
                     : isGems ? "Sprites/look/gems_2"
                              : "Sprites/look/coins_2");
  picture->Owner().SetActive(reward);
  // Clears the text of an earlier reward, since a button without a reward sets no tag below.
  rewardText->SetText("");
  if (isChest) rewardText->SetTag("CHEST");
  if (reward && !isChest) {
    rewardText->SetTag(isGems ? "GEMS_VAL" : "GOLD_VAL",
                       {{"VAL", NumberFormatter::WithThousands(reward->value)}});
  }
  lockIcon->SetActive(state == State::kLocked);
  completed->SetActive(state == State::kSeen);
  goldBorder->SetActive(state == State::kNext);
  collectButton->SetActive(state == State::kNext);
  // Show ends any waiting, so SetWaiting must come after it.
  spinner->SetActive(false);
}

void RewardedAdsBtn::SetWaiting(bool isWaiting) {
  collectButton->SetActive(!isWaiting);
  spinner->SetActive(isWaiting);
}

void RewardedAdsBtn::ShowAd() {
  Click();
  // Checked before the spinner starts, because without a request nothing would come to stop it.
  if (!Network::IsConnected()) return FloatMessage("NO_INTERNET");
  SetWaiting(true);
  Owner().GetInParents<RewardedAdsLayer>()->Watch();
}

// --- The cinema ---

void RewardedAdsLayer::OnCreated() {
  // Also when the cinema was left before the answer.
  Listen("ad-reward", this, &RewardedAdsLayer::OnRewardsReceived);
  // This can redraw the row in the middle of a film, which is why UpdateButtons restores the
  // spinner.
  ListenWhileShown("hud-update", this, &RewardedAdsLayer::UpdateButtons);
}

void RewardedAdsLayer::Initialize() {
  ad_.Forget();
  if (!Network::IsConnected()) FloatMessage("NO_INTERNET");
  UpdateButtons();
}

void RewardedAdsLayer::UpdateButtons() {
  const auto& films = The<ConfigManager>().GetAdRewardConfig().elements;
  int seen = CurrentUser().adNum;
  for (int i = 0; i < int(buttons.size()); ++i) {
    const wire::AdReward* reward = i < int(films.size()) ? films[size_t(i)].get() : nullptr;
    using State = RewardedAdsBtn::State;
    // With two films seen, buttons 0 and 1 are seen, 2 is next and the rest are locked. A button
    // without a reward is never next.
    buttons[size_t(i)]->Show(reward, i < seen              ? State::kSeen
                                     : i == seen && reward ? State::kNext
                                                           : State::kLocked);
    if (i == seen && reward && (ad_.IsWaiting() || claim_.IsWaiting()))
      buttons[size_t(i)]->SetWaiting(true);
  }
  exhaustedView->SetActive(seen >= FilmsOffered());
}

// Starts the films anew when their time is up: the count returns to 0 here, without asking the
// server, and the time starts again, so the reset does not repeat at the next frame. The clock's
// text is needed only while the exhausted view is shown.
void RewardedAdsLayer::OnUpdate() {
  constexpr float kWindow = 43'200;
  UserData& user = CurrentUser();
  // The films may have begun anew before the cinema was opened.
  if (user.adRewardTimeLeft <= 0) {
    user.adNum = 0;
    user.adRewardTimeLeft = kWindow;
    UpdateButtons();
  }
  if (!exhaustedView->IsActive()) return;
  timerText->SetText(YRTime::FormatTime(int(user.adRewardTimeLeft), 2, false));
}

void RewardedAdsLayer::Watch() {
  ad_.Ask([this](AdEnd end) {
    if (end == AdEnd::kEarned) {
      claim_.Begin([] {
        // Keeps the count from before the reward. Any change of adNum then means that the claim is
        // answered.
        int film = CurrentUser().adNum;
        Network::Send("us", "GAR", wire::GetAdReward{.adNumber = film});
        return [film] { return CurrentUser().adNum != film; };
      });
    }
    // Runs after Begin, so an earned film keeps its spinner while the claim waits; a film that was
    // not earned gets its button back.
    UpdateButtons();
  });
}

void RewardedAdsLayer::OnRewardsReceived(const EventDataAdRewardAck& answer) {
  // Ended before the redraw, or UpdateButtons would still find the claim waiting and draw the
  // spinner.
  claim_.End();
  UpdateButtons();
  // When the cinema is closed the claim is settled all the same; only the show is left out.
  if (!IsRunning() || !answer.adRewardAck || !answer.adRewardAck->adReward) return;
  const wire::AdRewardAck& ack = *answer.adRewardAck;
  GameCurrencyType type = ack.adReward->type;
  if (type != GameCurrencyType::Chest) {
    // The answer counts films from 1, so 3 means button 2. The clamp keeps other numbers within
    // the row.
    size_t film = size_t(std::clamp(ack.adNumber - 1, 0, int(buttons.size()) - 1));
    CurrencyFlight{.type = type,
                   .from = Ref<Object>(buttons[film]->Owner()),
                   .to = wallet,
                   .layer = Ref<Object>(Owner()),
                   .way = CurrencyFlight::Way::kRing}
        .Start();
    return;
  }
  auto goods = Filled(ack.chestRewardData);
  // A chest without contents is not opened.
  if (!goods.empty()) OpenFilledChest(wire::ChestType::AdRewardChest, goods);
}

}  // namespace game
