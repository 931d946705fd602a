/*
 * Runs the screen on which the player shoots. OnFire books a shot in the player's progress at
 * once, shows it and reports it to the server; half a second later UpdateAmmo decides whether the
 * cannon waits for a reward, for ammunition or just for reloading. ShowScore leads on to
 * ShowLabels and ShowRewardState, which picks the meter, the collect button or the summary. Event
 * and progress are looked up by ID each time, because either may be gone by then. Initialize
 * rebuilds the whole screen and also serves as the restart after news.
 */
#include "competitions/special/ktm_game_modal.h"

#include <algorithm>
#include <set>

#include "competitions/modals.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/yr_time.h"
#include "net/network.h"
#include "rules/special_event.h"
#include "wire/competitions/special_event.h"

namespace game {
namespace {

const Components<KTMGameModal> components;

using wire::GameCurrencyType;

constexpr float kNextAmmo = 0.5f;  // after a shot
constexpr float kReload = 2.1f;    // after that
constexpr float kScoreAfter = 1.55f;
constexpr float kScoreSeconds = 0.1f;

}  // namespace

// Adds up the rewards by type first, then walks the track from its end and makes a line for a type
// where it first meets it. Without a pass, 100 gold, 5 gems and 200 gold give 300 gold and then 5
// gems.
std::vector<EventPrize> PrizesOf(const wire::SpecialEventData& event, bool hasPass) {
  std::map<GameCurrencyType, int64_t> totals;
  auto count = [&](const auto& track) {
    for (const auto& reward : track) {
      if (!reward) continue;
      // Chests and dice count as one piece each, whatever their `count` says.
      bool isThing =
          reward->type == GameCurrencyType::Chest || reward->type == GameCurrencyType::ItemDice;
      totals[reward->type] += isThing ? 1 : reward->count;
    }
  };
  count(event.freeRewards);
  if (hasPass) count(event.paidRewards);

  const auto& track = hasPass ? event.paidRewards : event.freeRewards;
  std::vector<EventPrize> prizes;
  // The index is unsigned, so it is tested before it is lowered; an empty track makes no round at
  // all.
  for (size_t i = std::min(track.size(), event.freeRewards.size()); i-- > 0;) {
    if (!track[i]) continue;
    int64_t& total = totals[track[i]->type];
    if (total > 0) prizes.push_back({*track[i], total});
    // A total of 0 keeps earlier levels from listing the same type again. Dice keep theirs, so
    // each gets a line.
    if (track[i]->type != GameCurrencyType::ItemDice) total = 0;
  }
  return prizes;
}

// A reward answer or a fetched user rebuilds the screen, while an ammunition update only touches
// the counts and the lock.
void KTMGameModal::OnCreated() {
  SpecialEventModal::OnCreated();
  ListenWhileShown("special-event-ammo-update", this, &KTMGameModal::OnAmmoUpdate);
  ListenWhileShown("special-event-reward-ack", this, &KTMGameModal::Restart);
  ListenWhileShown("user-get", this, &KTMGameModal::Restart);
  ListenWhileShown("locale-change", this, &KTMGameModal::Translate);
  cannon->onFire = [this](float angle) { OnFire(angle); };
}

void KTMGameModal::Initialize(const std::any&) {
  const auto* progress = FindEventProgress(eventID);
  if (!progress || !FindSpecialEvent(eventID)) return;
  // SetInfo also unlocks the cannon, so it has to come before any lock set below.
  cannon->SetInfo(*gameAnimator, *pointerAnimator, *needle, eventID);
  // Makes a reload timer that is still running from before this point void.
  ++shots_;
  if (hint) hint->Owner().Parent()->SetActive(progress->points == 0);
  Translate();
  ShowAmmo();
  // Primary ammunition is preferred; the secondary kind is loaded when there is none, even if that
  // is empty as well.
  Load(progress->primaryAmmo <= 0 ? kSecondary : kPrimary);
  if (IsOutOfAmmo()) cannon->SetLock(KTMCannonLock::NoAmmo);
  gameAnimator->Play("CA_Idle");
  hitAnimator->Play("Hidden");
  // Comes last, because a pending reward or a beaten villain must override the locks set above.
  ShowScore(false);
}

// An event that is over has no texts any more, while its screen still slides away.
void KTMGameModal::Translate() {
  if (!FindSpecialEvent(eventID)) return;
  title->SetText(EventText(eventID, "EVENT_TITLE"));
  if (hint) hint->SetText(EventText(eventID, "EVENT_HOW_TO_PLAY"));
}

void KTMGameModal::OnUpdate() { timer->SetText(CountdownText(eventID)); }

void KTMGameModal::OpenScreen(SpecialEventPrefabType type) {
  Click();
  modals::OpenSpecialEventModal(eventID, type);
}

// --- Ammunition ---

int32_t& KTMGameModal::Count(Ammo ammo) const {
  // The result is a reference so that OnFire can take one off the player's own count. Without
  // progress it refers to a stand-alone zero, which is reset on each call so that no earlier write
  // shows.
  static int32_t none;
  auto* progress = FindEventProgress(eventID);
  if (!progress) return none = 0;
  return ammo == kPrimary ? progress->primaryAmmo : progress->secondaryAmmo;
}

void KTMGameModal::ShowAmmo() {
  const auto* progress = FindEventProgress(eventID);
  primaryAmmoCount->SetText(std::to_string(Count(kPrimary)));
  secondaryAmmoCount->SetText(std::to_string(Count(kSecondary)));
  // The offer of the pass disappears once it is bought, and also while there is no progress to
  // judge by.
  rpContainer->SetActive(progress && !progress->rpPurchased);
}

void KTMGameModal::OnAmmoUpdate() {
  ShowAmmo();
  cannon->SetLock(IsOutOfAmmo() ? KTMCannonLock::NoAmmo : KTMCannonLock::Unlocked);
}

void KTMGameModal::Load(Ammo ammo) {
  selectedAmmo_ = ammo;
  for (auto& [view, kind] :
       {std::pair{primarySelected, kPrimary}, std::pair{primaryAmmoCannon, kPrimary},
        std::pair{secondarySelected, kSecondary}, std::pair{secondaryAmmoCannon, kSecondary}}) {
    // Both views of the chosen kind appear and both of the other kind vanish, so the selection and
    // the cannon agree.
    view->SetActive(kind == ammo);
  }
}

void KTMGameModal::SelectAmmo(Ammo ammo) {
  // Without this check a missing progress would count as 0 and open the sale.
  if (!FindEventProgress(eventID)) return;
  if (Count(ammo) > 0) return Load(ammo);
  modals::OpenSpecialEventModal(eventID, SpecialEventPrefabType::KTMAmmoSale);
}

// The order matters: a reward to collect comes before missing ammunition, and reloading starts
// only if neither holds the cannon back.
void KTMGameModal::UpdateAmmo() {
  const auto* event = FindSpecialEvent(eventID);
  const auto* progress = FindEventProgress(eventID);
  if (!event || !progress) return;
  if (HasPendingReward(*event, *progress)) return cannon->SetLock(KTMCannonLock::PendingReward);
  if (IsOutOfAmmo()) return cannon->SetLock(KTMCannonLock::NoAmmo);
  // Not being out of ammunition means that the other kind has some, so the switch can't load an
  // empty one.
  if (Count(selectedAmmo_) <= 0) Load(selectedAmmo_ == kPrimary ? kSecondary : kPrimary);
  // Unlocks 2.6 seconds after the shot, 0.5 before this call and 2.1 here. If the timer was set at
  // shot 5 and shot 6 has come since, the numbers differ and only the newer timer may unlock.
  After(kReload, [this, shot = shots_] {
    if (shot == shots_) cannon->SetLock(KTMCannonLock::Unlocked);
  });
}

// --- Shots ---

void KTMGameModal::OnFire(float angle) {
  const auto* event = FindSpecialEvent(eventID);
  auto* progress = FindEventProgress(eventID);
  // Checked before anything is booked, so a count never falls below zero here.
  if (!event || !progress || Count(selectedAmmo_) <= 0) return;
  ++shots_;
  int damage = rules::DamageOf(
      angle, selectedAmmo_ == kPrimary ? event->primaryAmmoHP : event->secondaryAmmoHP);
  // Count and points change before the server hears of the shot, so the display needs no answer.
  --Count(selectedAmmo_);
  progress->points += damage;
  ShowAmmo();
  if (hint) hint->Owner().Parent()->SetActive(false);
  message->SetTag(rules::HitAt(angle).quality);
  hitDamage->SetText("-" + std::to_string(damage));
  hitAnimator->SetTrigger("hit");
  PlaySound("confetti_cannon");
  ShowScore(true);
  // Passes the kind by value now, because UpdateAmmo may load the other kind half a second later.
  Report(eventID, selectedAmmo_, angle);
  After(kNextAmmo, [this] { UpdateAmmo(); });
}

// Waits for the connection.
void KTMGameModal::Report(wire::Text id, int ammo, float angle) {
  // Tries again each second with its own copies of the ID, kind and angle, so later shots don't
  // change this one. Several shots may wait side by side.
  if (!Network::IsConnected()) {
    After(1, [=, this] { Report(id, ammo, angle); });
    return;
  }
  Network::Send("us", "SEH",
                wire::SpecialEventHit{.ammoType = ammo, .angle = angle, .eventID = id});
}

// --- Points ---

void KTMGameModal::ShowScore(bool animate) {
  const auto* event = FindSpecialEvent(eventID);
  const auto* progress = FindEventProgress(eventID);
  if (!event || !progress) return;
  // The bar shows the share of the current level, not of all points.
  float filled = rules::SpanOf(event->levelHP, progress->points).Filled(progress->points);
  if (!animate) {
    scoreSlider->SetFillAmount(filled);
    return ShowLabels();
  }
  // Lets the hit play out before the bar moves; the labels follow after about 1.75 seconds. They
  // look up the progress again, so they show what is true by then.
  Sequence()
      .Wait(kScoreAfter)
      .Append(FillTo(*scoreSlider, filled, kScoreSeconds))
      .Wait(kScoreSeconds)
      .Call([this] { ShowLabels(); });
}

void KTMGameModal::ShowLabels() {
  const auto* event = FindSpecialEvent(eventID);
  const auto* progress = FindEventProgress(eventID);
  if (!event || !progress) return;
  // Points are shown relative to the level: with a span from 100 to 300, 150 points read as "50 /
  // 200".
  rules::LevelSpan span = rules::SpanOf(event->levelHP, progress->points);
  level->SetText(std::to_string(span.level));
  score->SetText(NumberFormatter::WithThousands(progress->points - span.lower) + " / " +
                 NumberFormatter::WithThousands(span.upper - span.lower));
  ShowRewardState();
}

// Relies on ShowLabels having checked that event and progress exist.
void KTMGameModal::ShowRewardState() {
  const wire::SpecialEventData& event = *FindSpecialEvent(eventID);
  const wire::SpecialEventUserData& progress = *FindEventProgress(eventID);
  bool isPending = HasPendingReward(event, progress);
  // An empty table of levels counts as not beaten, and back() must not be called on it.
  bool isBeaten = !event.levelHP.empty() && progress.points >= event.levelHP.back();
  // Exactly one of the three is visible. A reward still to collect comes before the summary, even
  // after the last level.
  meterContainer->SetActive(!isPending && !isBeaten);
  collectBtnContainer->SetActive(isPending);
  summary->SetActive(isBeaten && !isPending);
  gameAnimator->SetBool("isVillainDefeated", isBeaten);
  if (isPending || isBeaten) cannon->SetLock(KTMCannonLock::PendingReward);
  if (isBeaten && !isPending) FillSummary(event, progress.rpPurchased);
}

void KTMGameModal::FillSummary(const wire::SpecialEventData& event, bool hasPass) {
  // The summary can be filled more than once, so the old lines go first.
  rewardsContent->DestroyChildren();
  for (const EventPrize& won : PrizesOf(event, hasPass)) {
    Object& made = Instantiate(prize, rewardsContent.get());
    // Without a picture the prize keeps the one of its template.
    if (Sprite picture = RewardPicture(won.reward, hasPass)) {
      made.Find("icon")->Get<Image>()->SetSprite(picture);
    }
    // Boosts are amounts of time and are shown as such; everything else is a shortened number.
    made.Find("count")->Get<Label>()->SetText(
        won.reward.type == GameCurrencyType::Boost
            ? YRTime::FormatTime(static_cast<int32_t>(won.total), 2, true)
            : NumberFormatter::ToSimpleK(static_cast<double>(won.total)));
  }
}

}  // namespace game
