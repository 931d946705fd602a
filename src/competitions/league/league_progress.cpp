/*
 * Draws the track of gifts and handles taps on them. The track takes thresholds from
 * LeagueManager, builds one gift for each and derives their states from the score and the number
 * claimed. It marks at most one gift as next, and a tap on that one sends the claim, while a tap
 * on another unopened gift raises a tooltip event. SetInfo has to run before Animate, which
 * measures the score against the thresholds SetInfo stored.
 */
#include "competitions/league/league_progress.h"

#include "competitions/league_manager.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/number_formatter.h"
#include "net/modals.h"
#include "net/network.h"

namespace game {
namespace {

const Components<LeagueProgress, LeagueGift> components;

constexpr float kFillSeconds = 0.5f;

}  // namespace

std::string LeagueGiftSprite(int index, bool isLast, bool isOpen) {
  // The test for index 0 comes first, so a lone gift, both first and last, gets kind 1 rather than
  // 3.
  int kind = index == 0 ? 1 : isLast ? 3 : 2;
  std::string closed = "Sprites/look/gift_" + std::to_string(kind);
  return isOpen ? closed + "_open" : closed;
}

// --- A gift ---

void LeagueGift::SetInfo(GiftState state, bool isNext, int index, bool isLast) {
  constexpr float kNextScale = 1.25f;
  giftNo_ = index;
  isActive_ = isNext;
  isOpened_ = state == GiftState::kOpened;
  glow->SetActive(isNext);
  icon->SetSprite(LeagueGiftSprite(index, isLast, isOpened_));
  icon->Owner().SetScale(isNext ? kNextScale : 1);
}

void LeagueGift::OnClick() {
  if (isOpened_ || modals::CanShowNetworkError(true)) return;
  if (!isActive_) {
    // The score field carries the gift's index here, not a score.
    return Raise("league-gift-tooltip",
                 EventLeagueTooltip{.score = giftNo_, .worldPos = Owner().Position()});
  }
  // Set before the claim goes out, so that a second tap does not send it again. The next SetInfo
  // overwrites it with the state worked out from the claimed count.
  isOpened_ = true;
  Raise("league-gift-icon", giftNo_);
  Network::Send("us", "LME");
}

// --- The track ---

void LeagueProgress::Setup(const wire::LeagueMilestone& track) {
  points_ = track.points;
  iconContainer->DestroyChildren();
  gifts_.clear();
  for (size_t i = 0; i < points_.size(); ++i) {
    Object& made = Instantiate(gift, iconContainer.get());
    // Four gifts stand at 0.25, 0.5, 0.75 and 1 of the width. FilledTrack uses the same equal
    // steps, so the bar reaches a gift exactly at its threshold.
    made.SetAnchors({float(i + 1) / float(points_.size()), 0.5f});
    if (Object* threshold = made.FindDeep("threshold")) {
      threshold->Get<Label>()->SetText(NumberFormatter::ToSimpleK(double(points_[i])));
    }
    gifts_.push_back(made.Get<LeagueGift>());
  }
}

void LeagueProgress::SetInfo(int64_t score, int claimed) {
  const wire::LeagueMilestone* track = The<LeagueManager>().GetMilestones();
  if (!track) return;
  // Another league has other gifts.
  if (points_ != track->points) Setup(*track);
  int count = int(gifts_.size());
  if (counter) counter->SetText(std::to_string(claimed) + "/" + std::to_string(count));
  fill->SetFillAmount(FilledTrack(points_, score));
  // Only the first one that is ready can be taken.
  bool isTaken = isLobby;
  // Starting as taken in the lobby keeps every gift from becoming next. Elsewhere, with thresholds
  // 10, 20, 30, a score of 25 and one claimed, gift 0 is opened, gift 1 is next and gift 2 is
  // locked.
  for (int i = 0; i < count; ++i) {
    GiftState state = StateOfGift(points_, i, score, claimed);
    bool isNext = state == GiftState::kClaimable && !isTaken;
    isTaken = isTaken || isNext;
    gifts_[size_t(i)]->SetInfo(state, isNext, i, i == count - 1);
  }
}

void LeagueProgress::Animate(int64_t score, std::function<void()> done) {
  FillTo(*fill, FilledTrack(points_, score), kFillSeconds);
  // Waits 2 * 0.5 = 1 second, twice the time given to the fill, so the full bar can be seen before
  // done runs.
  After(2 * kFillSeconds, std::move(done));
}

}  // namespace game
