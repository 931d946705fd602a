/*
 * Keeps planned notifications in memory and shows each from a background thread when it is due, if
 * the application is then in the background. Schedule, CancelAllScheduled, the pause listener and
 * Run share their state under lock_; changed_ wakes the thread for new plans and for the end.
 */
#include "engine/phone/desktop_notifications.h"

#include <algorithm>

#include "engine/phone/launch.h"
#include "engine/world.h"

namespace engine {
namespace {

// The text of a notification can hold markup; ours has none.
std::string EscapeMarkup(const std::string& text) {
  std::string escaped;
  for (char c : text) {
    if (c == '&') {
      escaped += "&amp;";
    } else if (c == '<') {
      escaped += "&lt;";
    } else {
      escaped += c;
    }
  }
  return escaped;
}

}  // namespace

void DesktopNotifications::ShowOnDesktop(const Notification& notification) {
  // The "--" ends the options, so a title that begins with a dash is still read as text.
  Launch({"notify-send", "--app-name=Pawnhall", "--", notification.title,
          EscapeMarkup(notification.text)});
}

DesktopNotifications::DesktopNotifications(Show show) : show_(std::move(show)) {
  World::Current()->paused.Listen(*this, [this](bool inBackground) {
    std::lock_guard lock(lock_);
    inBackground_ = inBackground;
  });
}

DesktopNotifications::~DesktopNotifications() {
  {
    std::lock_guard lock(lock_);
    ending_ = true;
  }
  // The lock is released before the join, as Run needs it to wake up and see ending_.
  changed_.notify_all();
  if (thread_.joinable()) thread_.join();
}

int DesktopNotifications::Schedule(int id, const Notification& notification) {
  std::lock_guard lock(lock_);
  // Without an id of its own it gets one above the highest planned: after 2 and 7 comes 8. A
  // planned id that is given again is replaced.
  if (id < 1) id = planned_.empty() ? 1 : planned_.rbegin()->first + 1;
  auto delay = std::chrono::duration<double>(std::clamp(notification.delaySeconds, 0.0, 1e9));
  planned_[id] = {Clock::now() + std::chrono::duration_cast<Clock::duration>(delay), notification};
  if (!thread_.joinable()) thread_ = std::thread([this] { Run(); });
  changed_.notify_all();
  return id;
}

void DesktopNotifications::CancelAllScheduled() {
  std::lock_guard lock(lock_);
  planned_.clear();
}

void DesktopNotifications::Run() {
  std::unique_lock lock(lock_);
  while (!ending_) {
    auto next =
        std::ranges::min_element(planned_, {}, [](const auto& entry) { return entry.second.due; });
    if (next == planned_.end()) {
      changed_.wait(lock);
    } else if (next->second.due > Clock::now()) {
      // A copy, because waiting releases the lock and a cancellation may then erase the entry.
      auto due = next->second.due;
      changed_.wait_until(lock, due);
    } else {
      Notification notification = std::move(next->second.notification);
      // Erased before the check below, so one that falls due during play is dropped, not
      // postponed.
      planned_.erase(next);
      // Whoever is playing needs no reminder.
      if (!inBackground_) continue;
      // Showing can take a while; without the lock, others can schedule and cancel meanwhile.
      lock.unlock();
      show_(notification);
      lock.lock();
    }
  }
}

}  // namespace engine
