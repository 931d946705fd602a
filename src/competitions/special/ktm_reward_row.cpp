/*
 * Draws one row of the reward track and turns a tap on a ready reward into a request to claim it.
 * SetInfo keeps the row's data, and Refresh then looks up the event and the progress anew and
 * passes them on to the bar and to the free and the paid card. Each card works out its state in
 * Show and keeps it for the next tap. A claim disables the button and raises
 * "special-event-reward-call"; the row refreshes on "special-event-reward-update" or "user-get",
 * which runs Show again and enables the button.
 */
#include "competitions/special/ktm_reward_row.h"

#include "account/config_manager.h"
#include "competitions/special/special_event.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/yr_time.h"
#include "net/modals.h"
#include "rules/special_event.h"
#include "wire/economy/dice_cards.h"

namespace game {
namespace {

const Components<KTMRewardCard, KTMRewardScrollItem> components;

using wire::GameCurrencyType;

// Levels count from 1 and the tracks from 0, so level 1 reads entry 0. Level 0, which is the
// banner, and a level past the end of the track give null.
const wire::LevelReward* RewardOf(const wire::SpecialEventData& event, int level, bool isPaid) {
  const auto& track = isPaid ? event.paidRewards : event.freeRewards;
  return level >= 1 && level <= std::ssize(track) ? track[level - 1].get() : nullptr;
}

// What the count means depends on the type: a length of time for a boost, an amount for most
// others. A chest shows only its name, since its count picks the picture in RewardPicture. A dice
// is named through its id, and stays without text when the configuration lacks it.
std::string TextOf(const wire::LevelReward& reward, const std::string& eventID) {
  if (reward.type == GameCurrencyType::Chest) return Localized("CHEST");
  if (reward.type == GameCurrencyType::Boost)
    return YRTime::FormatTime(static_cast<int32_t>(reward.count), 1, true);
  if (reward.type != GameCurrencyType::ItemDice)
    return NumberFormatter::ToSimpleK(static_cast<double>(reward.count));
  const auto* dice = The<ConfigManager>().GetDiceCollectionConfig().specialDices.Get(reward.id);
  return dice && *dice ? EventText(eventID, (*dice)->diceName) : std::string();
}

KTMRewardCardState StateOf(const wire::SpecialEventData& event,
                           const wire::SpecialEventUserData& progress, int level, bool isPaid) {
  // Comes first, so without the pass the whole paid track is locked, whatever its counter says.
  if (isPaid && !progress.rpPurchased) return KTMRewardCardState::Locked;
  // Despite their names, these counters are used as the number of rewards already taken on each
  // track.
  int taken = isPaid ? progress.paidRewardsToCollect : progress.rewardsToCollect;
  if (level <= taken) return KTMRewardCardState::Collected;
  // Rewards are taken in order. With 3 taken, levels 1 to 3 are collected, level 4 is ready if the
  // points suffice, and level 5 stays locked even if the points reach it too.
  bool isReady =
      level == taken + 1 && rules::IsRewardPending(event.levelHP, progress.points, taken);
  return isReady ? KTMRewardCardState::Ready : KTMRewardCardState::Locked;
}

}  // namespace

// --- A reward ---

void KTMRewardCard::Show(const std::string& eventID, int level, bool isPaid) {
  // Kept for the tap, which looks the event and the progress up again instead of holding pointers
  // to them.
  eventID_ = eventID;
  level_ = level;
  isPaid_ = isPaid;
  const auto* event = FindSpecialEvent(eventID);
  const auto* progress = FindEventProgress(eventID);
  const wire::LevelReward* reward = event ? RewardOf(*event, level, isPaid) : nullptr;
  // Hides the card where the track has no reward for this level, or while the player's progress is
  // not known.
  Owner().SetActive(reward && progress);
  if (!reward || !progress) return;
  Sprite picture = RewardPicture(*reward, isPaid);
  for (auto& each : icon) {
    if (picture) each->SetSprite(picture);
  }
  for (auto& each : count) each->SetText(TextOf(*reward, eventID));
  state_ = StateOf(*event, *progress, level, isPaid);
  completedContainer->SetActive(state_ == KTMRewardCardState::Collected);
  lockContainer->SetActive(state_ == KTMRewardCardState::Locked);
  collectContainer->SetActive(state_ == KTMRewardCardState::Ready);
  // Only the first icon fades, and the tap handler takes its position from the same one, so the
  // list must not be empty.
  icon[0]->SetAlpha(state_ == KTMRewardCardState::Collected ? 0.55f : 1);
  // Undoes the disabling in OnClickActionBtn; a card stays disabled after a claim until it is
  // shown again.
  btn->ToggleEnable(true);
}

void KTMRewardCard::OnClickActionBtn() {
  Raise("special-event-tooltip-hide");
  const auto* event = FindSpecialEvent(eventID_);
  const auto* progress = FindEventProgress(eventID_);
  const wire::LevelReward* reward = event ? RewardOf(*event, level_, isPaid_) : nullptr;
  if (!reward || !progress) return;
  if (state_ == KTMRewardCardState::Collected) return FloatMessage("REWARD_COLLECTED");
  if (state_ == KTMRewardCardState::Locked) {
    bool lacksPass = isPaid_ && !progress->rpPurchased;
    return FloatMessage(lacksPass ? "PURCHASE_ROYALPASS" : "REWARD_LOCKED");
  }
  // Stands before the button is disabled, so a tap that ends here can be repeated.
  if (modals::CanShowNetworkError(true)) return;
  btn->ToggleEnable(false);
  Click();
  EventDataSpecialEventRewardCall call;
  call.worldPos = icon[0]->Owner().Position();
  // 1 means the paid track and 2 the free one. The index below counts from 0, so level 4 is sent
  // as 3.
  call.rewardType = isPaid_ ? 1 : 2;
  call.currType = reward->type;
  call.rewardIndex = level_ - 1;
  call.isPaidReward = isPaid_;
  Raise("special-event-reward-call", call);
}

// --- A level ---

void KTMRewardScrollItem::OnCreated() {
  ListenWhileShown("special-event-reward-update", this, &KTMRewardScrollItem::Refresh);
  ListenWhileShown("user-get", this, &KTMRewardScrollItem::Refresh);
  ListenWhileShown("special-event-level-anim", this, &KTMRewardScrollItem::OnLevelAnim);
}

void KTMRewardScrollItem::SetInfo(const ScrollEntry& data) {
  // The cast is not checked at run time: the scroll view must be filled with KTMRewardScrollData.
  data_ = std::static_pointer_cast<KTMRewardScrollData>(data);
  Refresh();
}

void KTMRewardScrollItem::Refresh() {
  // A listener can call this before the row has been given its data.
  if (!data_) return;
  bool isBanner = data_->index == 0;
  passContainer->SetActive(isBanner);
  rewardContainer->SetActive(!isBanner);
  // Stands before the return because the banner row has a piece of the bar too.
  ShowBar(data_->index);
  if (isBanner) return;
  levelText->SetText(std::to_string(data_->index));
  normalReward->Show(data_->eventID, data_->index, false);
  royalReward->Show(data_->eventID, data_->index, true);
}

void KTMRewardScrollItem::ShowBar(int row) {
  const auto* event = FindSpecialEvent(data_->eventID);
  const auto* progress = FindEventProgress(data_->eventID);
  if (!event || !progress) return;
  const rules::Levels& levels = event->levelHP;
  rules::BarPiece piece = rules::BarPieceOf(levels, progress->points, row);
  // The piece is a share of kFullPiece: half of it fills half the bar, and more than all of it is
  // cut to the bar's size.
  float height = std::min(1.f, piece.height / rules::kFullPiece) * bar->Size().y;
  fill->Owner().SetSize({fill->Owner().Size().x, height});
  // With a current level of 3, the nodes of rows 0 to 2 are on and that of row 3 is off.
  node->SetSprite(row < rules::CurrentLevel(levels, progress->points)
                      ? "Sprites/competitions/node_on"
                      : "Sprites/competitions/node_off");
  tip->SetActive(piece.hasTip);
  if (!piece.hasTip) return;
  // The tip counts within the current span only: 160 points between 100 and 250 read as 60/150.
  rules::LevelSpan span = rules::SpanOf(levels, progress->points);
  // The banner covers the first piece: its points stand below it.
  float place = row == 0 ? -passContainer->Size().y / 2 : bar->Size().y / 2 - height;
  // The fill is measured down from the top: in a bar 200 high that is filled by 50, the tip stands
  // at 100 - 50 = 50 above the middle.
  tip->SetLocalPosition({tip->LocalPosition().x, place});
  tipText->SetText(NumberFormatter::ToSimpleK(double(progress->points - span.lower)) + "/" +
                   NumberFormatter::ToSimpleK(double(span.upper - span.lower)));
}

void KTMRewardScrollItem::OnLevelAnim(int level) {
  // The node of row N lights up when the level passes N, so reaching level 3 moves the node of row
  // 2.
  if (data_ && data_->index == level - 1) PunchScale(node->Owner(), {0.4f, 0.4f}, 1, 4);
}

}  // namespace game
