/*
 * Shows a room's viewers in a fixed row of slots and plays changes to it in turn. Requests to add,
 * remove or show an emoji go into queue_, and OnUpdate takes the next one only when no swap is
 * running. The viewer at an index of shown_ has the slot at that index of spectatorContainer, and
 * waiting_ holds those for whom the row has no room. Nobody waits while a slot is free, because
 * Shift fills the gap that a swap leaves.
 */
#include "play/board/spectator_hud.h"

#include <algorithm>

namespace game {
namespace {

const Components<SpectatorHud> components;

constexpr float kRaised = 150;

}  // namespace

void SpectatorHud::OnCreated() {
  for (auto& slot : spectatorContainer) {
    // These belong to places in the row, not to slots: Shift reorders the slots later, but not
    // this list.
    positions_.push_back(slot->Owner().LocalPosition().x);
    slot->Hide();
  }
  ShowCounts();
}

void SpectatorHud::OnEnabled() { busy_ = false; }

// A row half-way through a change would come back in disorder.
void SpectatorHud::OnDisabled() { swap_.Complete(); }

SpectatorHud::Viewers::iterator SpectatorHud::Find(Viewers& viewers, const std::string& userId) {
  return std::ranges::find(viewers, userId, &Viewer::userId);
}

bool SpectatorHud::IsHere(const std::string& userId) {
  return Find(shown_, userId) != shown_.end() || Find(waiting_, userId) != waiting_.end();
}

void SpectatorHud::Init(const Spectators& viewers) {
  // A running swap is finished first, because its Shift works on shown_ by index and would find
  // the wrong viewers, or none, after the lists are replaced.
  swap_.Complete();
  shown_.clear();
  waiting_.clear();
  for (auto& slot : spectatorContainer) slot->Hide();
  for (const auto& viewer : viewers) {
    if (viewer) Add({viewer->userId, viewer->avatarId});
  }
  ShowCounts();
}

bool SpectatorHud::AddSpectator(const wire::Spectator& viewer) {
  // The queue isn't searched, so one viewer may be queued twice; Play then leaves out the second
  // addition.
  if (IsHere(viewer.userId)) return false;
  queue_.push_back({Change::kAdd, {viewer.userId, viewer.avatarId}});
  return true;
}

bool SpectatorHud::RemoveSpectator(const std::string& userId) {
  if (!IsHere(userId)) return false;
  queue_.push_back({Change::kRemove, {userId, {}}});
  return true;
}

void SpectatorHud::ShowEmoji(const wire::Emoji& emoji) {
  if (IsHere(emoji.spectatorId)) {
    queue_.push_back({Change::kEmoji, {emoji.spectatorId, {}}, emoji.emoji});
  }
}

void SpectatorHud::OnUpdate() {
  if (busy_ || queue_.empty()) return;
  Change change = std::move(queue_.front());
  queue_.pop_front();
  Play(change);
}

// Things may have changed since it was queued; what no longer fits is left out.
void SpectatorHud::Play(const Change& change) {
  const std::string& userId = change.viewer.userId;
  if (change.kind == Change::kAdd) {
    if (!IsHere(userId)) Add(change.viewer);
    ShowCounts();
  } else if (change.kind == Change::kRemove) {
    Remove(userId);
  } else {
    PlayEmoji(userId, change.emoji);
  }
}

void SpectatorHud::Add(const Viewer& viewer) {
  if (shown_.size() == spectatorContainer.size()) return waiting_.push_back(viewer);
  // Before the viewer is added, the size of shown_ is the index of the first free slot.
  spectatorContainer[shown_.size()]->Show(viewer.avatarId);
  shown_.push_back(viewer);
}

void SpectatorHud::Remove(const std::string& userId) {
  if (auto waiting = Find(waiting_, userId); waiting != waiting_.end()) {
    waiting_.erase(waiting);
    ShowCounts();
  } else if (auto shown = Find(shown_, userId); shown != shown_.end()) {
    // The viewer stays in shown_ until Shift runs half-way through the swap, so the counts are
    // shown only at its end.
    Swap(size_t(shown - shown_.begin()), [this] { ShowCounts(); });
  }
}

void SpectatorHud::PlayEmoji(const std::string& userId, int emoji) {
  if (auto shown = Find(shown_, userId); shown != shown_.end()) {
    return spectatorContainer[size_t(shown - shown_.begin())]->ShowEmoji(emoji);
  }
  auto sender = Find(waiting_, userId);
  if (sender == waiting_.end() || shown_.empty()) return;
  // The sender takes the place of the first one, who then waits.
  std::rotate(waiting_.begin(), sender, sender + 1);
  // If A, B and C wait and C sends, the order is now C, A, B, and the first one shown joins at the
  // end. Shift then takes that one out of shown_ and C from the front of waiting_.
  waiting_.push_back(shown_.front());
  // The last slot is looked up when the swap is over; by then it is the one that came back with
  // the sender.
  Swap(0, [this, emoji] { spectatorContainer.back()->ShowEmoji(emoji); });
}

void SpectatorHud::Swap(size_t slot, std::function<void()> done) {
  constexpr float kMove = 0.3f;
  busy_ = true;
  // The object is kept rather than the index, since Shift moves the slot to the end of the list
  // and the way down must still move the same one.
  Object& leaving = spectatorContainer[slot]->Owner();
  swap_ = Sequence();
  swap_.SetOwner(*this);
  swap_.Append(MoveLocalY(leaving, kRaised, kMove));
  swap_.Call([this, slot] { Shift(slot); });
  // A slot that Shift left hidden comes down as well, so that it is in place when Add next shows
  // it.
  swap_.Append(MoveLocalY(leaving, 0, kMove));
  swap_.OnComplete([this, done = std::move(done)] {
    busy_ = false;
    done();
  });
}

void SpectatorHud::Shift(size_t slot) {
  constexpr float kMove = 0.2f;
  auto& slots = spectatorContainer;
  // With four slots and slot 1 leaving, the order 0 1 2 3 becomes 0 2 3 1. Slots 2 and 3 then
  // slide one place to the left, and slot 1 waits raised above the last place.
  std::rotate(slots.begin() + ptrdiff_t(slot), slots.begin() + ptrdiff_t(slot) + 1, slots.end());
  for (size_t i = slot; i + 1 < slots.size(); ++i) {
    MoveLocalX(slots[i]->Owner(), positions_[i], kMove);
  }
  slots.back()->Owner().SetLocalPosition({positions_.back(), kRaised});
  slots.back()->Hide();
  shown_.erase(shown_.begin() + ptrdiff_t(slot));
  if (waiting_.empty()) return;
  shown_.push_back(waiting_.front());
  waiting_.erase(waiting_.begin());
  slots.back()->Show(shown_.back().avatarId);
}

void SpectatorHud::ShowCounts() {
  int count = GetSpectatorCount();
  moreCount->Owner().SetActive(!waiting_.empty());
  moreCount->SetText("+" + std::to_string(waiting_.size()));
  spectatorCount->SetText(count ? std::to_string(count) : "");
  if (liveContainer) liveContainer->SetActive(count > 0);
}

}  // namespace game
