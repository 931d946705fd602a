#pragma once

#include <chrono>
#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <thread>

#include "engine/phone/notifications.h"
#include "engine/ref.h"

namespace engine {

// Reminders that come while the program runs in the background; they end with it.
class DesktopNotifications final : public Notifications, public Target {
 public:
  using Show = std::function<void(const Notification&)>;
  // As the desktop shows them.
  static void ShowOnDesktop(const Notification& notification);

  // Calls `show` on a thread of its own.
  explicit DesktopNotifications(Show show = &ShowOnDesktop);
  ~DesktopNotifications() override;

  void RegisterChannel(const NotificationChannel&) override {}
  int Schedule(int id, const Notification& notification) override;
  void CancelAllScheduled() override;
  // The desktop clears them itself.

 private:
  using Clock = std::chrono::steady_clock;
  struct Planned {
    Clock::time_point due;
    Notification notification;
  };
  void Run();

  const Show show_;
  std::mutex lock_;
  std::condition_variable changed_;
  std::map<int, Planned> planned_;
  bool inBackground_ = false;
  bool ending_ = false;
  std::thread thread_;
};

}  // namespace engine
