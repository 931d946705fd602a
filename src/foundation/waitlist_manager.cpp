/*
 * Keeps popups in one list, sorted by priority, and tries them from the front on a repeating
 * timer. AddNewWaitlist and Resume start the timer, and a pass that leaves the list empty cancels
 * it. TryApplying marks entries as dirty when they run and erases them only after its loop.
 */
#include "foundation/waitlist_manager.h"

#include <algorithm>

#include "foundation/singleton_steps.h"

namespace game {

template class Singleton<WaitlistManager>;

namespace {

constexpr const char* kTimer = "try-applying";
constexpr float kPeriod = 0.5f;

}  // namespace

void WaitlistManager::AddNewWaitlist(std::function<void()> action, WaitlistType type,
                                     const std::string& sceneName, int64_t startTime, int64_t wait,
                                     bool checkNoModal, Priority p) {
  auto entry = std::make_shared<Waitlist>(std::move(action), type, p);
  entry->SetRequirment(sceneName, startTime, wait, checkNoModal);
  // A NORMAL entry goes behind the earlier NORMAL ones and before the first LOW one. A new HIGH
  // entry goes before the earlier HIGH ones, so the latest is tried first.
  auto place =
      p == Priority::HIGH ? waitingList_.begin()
      : p == Priority::NORMAL
          ? std::ranges::find_if(waitingList_, [](const auto& waits) { return waits->IsUnasked(); })
          : waitingList_.end();
  waitingList_.insert(place, std::move(entry));
  if (!isPaused_) StartTimer();
}

void WaitlistManager::Resume() {
  isPaused_ = false;
  StartTimer();
}

void WaitlistManager::StartTimer() {
  if (isInvoked_) return;
  isInvoked_ = true;
  Repeat(kTimer, 0, kPeriod, [this] { TryApplying(); });
}

void WaitlistManager::TryApplying() {
  // The timer keeps running during a pause, so popups go on by themselves once the last holder
  // lets go.
  if (IsWaitlistPaused()) return;
  // By index, because an action may add popups or empty the list. It may also begin a pause.
  for (size_t i = 0; i < waitingList_.size() && !IsWaitlistPaused(); ++i) {
    // This copy keeps the entry alive if its action clears the list. If the action puts a HIGH
    // popup in front, this entry moves up one place and is skipped as dirty, and the new one waits
    // for the next pass.
    std::shared_ptr<Waitlist> entry = waitingList_[i];
    WaitlistType type = entry->GetWaitlistType();
    // Toasts wait for the first two, and nobody who has paid waits for toasts.
    bool goesFirst = type == WaitlistType::LobbyChatToast || type == WaitlistType::Levelup ||
                     type == WaitlistType::PurchaseComplete;
    if (!entry->CheckValid(!goesFirst)) continue;
    // Marked before it runs, so that one which fails doesn't come back for ever.
    entry->SetDirty();
    World::Current()->Guard("popup", [&] { entry->Apply(); });
  }
  // Also drops what RemoveLeague has marked.
  std::erase_if(waitingList_, [](const auto& entry) { return entry->isDirty(); });
  if (waitingList_.empty()) {
    CancelRepeat(kTimer);
    isInvoked_ = false;
  }
}

bool WaitlistManager::IsUnaskedWaiting() const {
  return std::ranges::any_of(waitingList_, [](const auto& entry) { return entry->IsUnasked(); });
}

int WaitlistManager::GetCountByType(WaitlistType type) const {
  return int(
      std::ranges::count_if(waitingList_, [&](const auto& entry) { return entry->IsType(type); }));
}

bool WaitlistManager::AnyHighPriorityWaitlist(WaitlistType type) const {
  return !waitingList_.empty() && waitingList_.front()->IsType(type);
}

// Keeps the entry nearest the end, which needn't be the newest: of two HIGH ones it is the older.
void WaitlistManager::RemoveAllExcept(WaitlistType type) {
  std::shared_ptr<Waitlist> last;
  for (const auto& entry : waitingList_) {
    if (entry->IsType(type)) last = entry;
  }
  waitingList_.clear();
  if (last) waitingList_.push_back(last);
}

// Marks instead of erasing, so a call from a popup's action doesn't shift the list under the loop
// in TryApplying. CheckValid refuses marked entries until they are erased.
void WaitlistManager::RemoveLeague() {
  for (const auto& entry : waitingList_) {
    if (entry->IsType(WaitlistType::League)) entry->SetDirty();
  }
}

}  // namespace game
