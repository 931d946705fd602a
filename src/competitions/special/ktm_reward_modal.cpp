/*
 * Runs the screen with the rewards of all levels. Initialize builds the rows and scrolls to the
 * next reward to collect. A claim arrives as an event, is sent to the server and shows a spinner
 * until the answer comes. OnRewardAck then finds the reward in its track: gold and gems fly to the
 * balance, a chest opens, and other kinds just refresh the display. The balance is written before
 * the claim and again when the last coin lands, so the number changes with the flight.
 */
#include "competitions/special/ktm_reward_modal.h"

#include <algorithm>

#include "account/user_manager.h"
#include "competitions/modals.h"
#include "competitions/special/ktm_reward_row.h"
#include "economy/modals.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/prefs.h"
#include "foundation/widgets/currency_flight.h"
#include "foundation/yr_player_prefs.h"
#include "net/network.h"
#include "rules/special_event.h"
#include "wire/competitions/special_event.h"
#include "wire/economy/chest.h"

namespace game {
namespace {

const Components<KTMRewardModal> components;

using wire::GameCurrencyType;

constexpr float kScrollAfter = 0.5f;
constexpr float kLevelUpAfter = 1.25f;
constexpr float kBalanceSeconds = 4;  // coins land halfway

// What the answer brings is the last reward that was taken from its track. Both tracks can be asked
// for one at the same time.
const wire::LevelReward* TakenReward(const wire::SpecialEventRewardAck& answer) {
  const auto* event = FindSpecialEvent(answer.eventID);
  // If the answer brings rewards of both tracks, the paid one is taken.
  bool isPaid = bool(answer.paidReward);
  if (!event || (!isPaid && !answer.freeReward)) return nullptr;
  const auto& track = isPaid ? event->paidRewards : event->freeRewards;
  int taken = isPaid ? answer.paidRewardsToCollect : answer.rewardsToCollect;
  // The counter starts at 1 and includes the reward just taken, so 3 means the entry at index 2.
  // Values outside the track give null, as does an empty entry.
  return taken >= 1 && taken <= std::ssize(track) ? track[taken - 1].get() : nullptr;
}

}  // namespace

// Ammunition news and a fetched user refresh only the counts and the pass, which leaves the list
// where the player scrolled it.
void KTMRewardModal::OnCreated() {
  SpecialEventModal::OnCreated();
  ListenWhileShown("special-event-ammo-update", this, &KTMRewardModal::ShowAmmo);
  ListenWhileShown("user-get", this, &KTMRewardModal::ShowAmmo);
  ListenWhileShown("special-event-reward-call", this, &KTMRewardModal::Claim);
  ListenWhileShown("special-event-reward-ack", this, &KTMRewardModal::OnRewardAck);
  ListenWhileShown("special-event-rp-purchased", this, &KTMRewardModal::Restart);
  ListenWhileShown("locale-change", this, &KTMRewardModal::Restart);
}

void KTMRewardModal::Initialize(const std::any&) {
  const auto* event = FindSpecialEvent(eventID);
  const auto* progress = FindEventProgress(eventID);
  if (!event || !progress) return;
  title->SetText(EventText(eventID, "EVENT_TITLE"));
  // Hides what an earlier claim or level-up may have left visible, since this also runs again on
  // an open screen.
  spinner->SetActive(false);
  levelUpgrade->SetActive(false);
  balance->SetActive(false);
  ShowAmmo();
  auto rows = ScrollEntries::Empty();
  // Level 0 gets a row too, so five rewards make six rows.
  for (int level = 0; level <= std::ssize(event->freeRewards); ++level) {
    auto row = std::make_shared<KTMRewardScrollData>();
    row->eventID = eventID;
    row->index = level;
    rows.push_back(row);
  }
  scrollView->SetData(rows);
  // With a pass the track that is further behind decides: 4 on the free one and 2 on the paid one
  // give 2, and the list scrolls to card 3.
  int next = progress->rewardsToCollect;
  if (progress->rpPurchased) next = std::min(next, progress->paidRewardsToCollect);
  // With the row before it, which may lie behind the heads of the tracks.
  After(kScrollAfter, [this, next] { scrollView->ScrollToCard(next + 1); });
  bool isPending =
      rules::IsRewardPending(event->levelHP, progress->points, progress->rewardsToCollect);
  // The stored flag keeps the level-up from playing each time the screen opens.
  if (isPending && !YRPlayerPrefs::GetBool(Prefs::KTMRewardAnimShown)) ShowLevelUp();
}

void KTMRewardModal::ShowAmmo() {
  const auto* progress = FindEventProgress(eventID);
  if (!progress) return;
  primaryAmmoCount->SetText(std::to_string(progress->primaryAmmo));
  secondaryAmmoCount->SetText(std::to_string(progress->secondaryAmmo));
  rpPurchased->SetActive(progress->rpPurchased);
  rpNormal->SetActive(!progress->rpPurchased);
}

void KTMRewardModal::ShowLevelUp() {
  // Initialize has made sure that event and progress exist. Points already lie in the next level
  // here, so the label names the one before: at level 3 it says 2.
  int level =
      rules::CurrentLevel(FindSpecialEvent(eventID)->levelHP, FindEventProgress(eventID)->points);
  activeLevel->SetTag("LEVEL", {{"NUM", std::to_string(level - 1)}});
  Raise("special-event-level-anim", level);
  After(kLevelUpAfter, [this] {
    levelUpgrade->SetActive(true);
    // Starts at nothing, grows in 0.4 seconds, stays for 1.4 and shrinks in 0.25, and is then
    // switched off.
    levelUpgrade->SetScale(0);
    PlaySound("new_level");
    Sequence()
        .Append(ScaleTo(*levelUpgrade, 1, 0.4f).SetEase(Ease::kOutBack))
        .Wait(1.4f)
        .Append(ScaleTo(*levelUpgrade, 0, 0.25f))
        .Call([this] { levelUpgrade->SetActive(false); });
    // Written when the banner starts, not when it is scheduled.
    YRPlayerPrefs::SetBool(Prefs::KTMRewardAnimShown, true);
  });
}

void KTMRewardModal::OnUpdate() {
  const auto* event = FindSpecialEvent(eventID);
  const auto* progress = FindEventProgress(eventID);
  if (!event || !progress) return;
  // Keeps the last text when there is no countdown.
  if (std::string left = CountdownText(eventID); !left.empty()) timer->SetText(left);
  bool isBeaten = !event->levelHP.empty() && progress->points >= event->levelHP.back();
  bool hasStarted = event->startTimeDuration <= 0;
  // At most one of the two buttons shows, and neither once the last level is beaten.
  playBtnActive->SetActive(hasStarted && !isBeaten);
  playBtnInactive->SetActive(!hasStarted && !isBeaten);
}

// --- Buttons ---

void KTMRewardModal::OnClickActionBtn() {
  CloseModal();
  auto& modals = The<ModalManager>();
  // The game may still be open underneath; then closing this screen is enough, and a second one
  // must not open.
  if (!modals.IsModalOpenByName("KTMGameModal"))
    modals::OpenSpecialEventModal(eventID, SpecialEventPrefabType::KTMGameModal);
}

void KTMRewardModal::OnClickDisabledBtn() { FloatMessage("EVENT_NOT_STARTED"); }

void KTMRewardModal::OnClickRPPurchase() {
  const auto* event = FindSpecialEvent(eventID);
  if (!event) return;
  // The pass can't be bought before the event starts; a message says so instead of opening the
  // sale.
  if (event->startTimeDuration > 0) return FloatMessage("PURCHASE_RP_EVENT_START");
  Click();
  modals::OpenSpecialEventModal(eventID, SpecialEventPrefabType::KTMRPPurchase);
}

// --- Claims ---

void KTMRewardModal::Claim(const EventDataSpecialEventRewardCall& call) {
  spinner->SetActive(true);
  ShowBalance();  // as it is before the prize
  // Coins start their flight where the claimed reward was on the screen.
  start->SetPosition(call.worldPos);
  Network::Send("us", "SER",
                wire::SpecialEventReward{.rewardType = call.rewardType, .eventID = eventID});
}

void KTMRewardModal::OnRewardAck(const EventDataSpecialEventReward* answer) {
  spinner->SetActive(false);
  const auto* reward = answer && answer->rewardAck ? TakenReward(*answer->rewardAck) : nullptr;
  // Without a reward that can be told from the answer, the screen is rebuilt from the progress,
  // which also hides the spinner and the balance.
  if (!reward) return Initialize({});
  // Gold and gems raise their updates only on landing; other rewards raise them right away.
  if (reward->type == GameCurrencyType::Gold || reward->type == GameCurrencyType::Gem)
    return Fly(reward->type);
  Raise("special-event-reward-update");
  Raise("hud-update");
  if (reward->type != GameCurrencyType::Chest) return;
  const auto& ack = *answer->rewardAck;
  // Makes the same choice as TakenReward. One of the two is there, or no reward would have been
  // found.
  const wire::SpecialReward& won = ack.paidReward ? *ack.paidReward : *ack.freeReward;
  modals::OpenChestBox(wire::ChestType::SpecialEventChest, Filled(won.chestRewards),
                       static_cast<int>(reward->count));
}

void KTMRewardModal::Fly(GameCurrencyType type) {
  bool isGold = type == GameCurrencyType::Gold;
  balance->SetActive(true);
  // A second claim within four seconds would otherwise lose its balance to the timer of the first.
  CancelAfter(hidingBalance_);
  hidingBalance_ = After(kBalanceSeconds, [this] { balance->SetActive(false); });
  CurrencyFlight{.type = type,
                 .from = start,
                 .to = isGold ? goldHUDPos : gemHUDPos,
                 .layer = balance->Parent(),
                 .way = CurrencyFlight::Way::kRing,
                 .landed =
                     [this](int left) {
                       // Called with the number of coins still in the air: with 2 and 1 left
                       // nothing happens, and 0 updates the balance and the rest of the display.
                       if (left > 0) return;
                       ShowBalance();
                       Raise("hud-update");
                       Raise("special-event-reward-update");
                     }}
      .Start();
}

// Reads the user at the moment of the call, and the labels then stay until the next one. That is
// what lets Claim hold the old amount while the coins fly.
void KTMRewardModal::ShowBalance() {
  gold->SetText(NumberFormatter::ToSimpleK(double(CurrentUser().gold)));
  gems->SetText(NumberFormatter::ToSimpleK(double(CurrentUser().gems)));
}

}  // namespace game
