#pragma once

#include <string>

#include "engine/geometry.h"

namespace engine {

// What the phone's settings show of a kind of notification.
struct NotificationChannel {
  std::string id;
  std::string name;
  std::string description;
  bool important = false;
  bool showsBadge = false;
  bool lights = false;
  bool vibrates = false;
};

struct Notification {
  std::string channel;
  std::string title;
  std::string text;
  double delaySeconds = 0;
  Color color;
  std::string smallIcon;
  std::string largeIcon;
};

// Reminders that the phone shows while the game is not in front.
class Notifications {
 public:
  virtual ~Notifications() = default;
  virtual void RegisterChannel(const NotificationChannel& channel) = 0;
  // Under the given number, which replaces an earlier one, or under a free one when it is below 1.
  // Answers the number.
  virtual int Schedule(int id, const Notification& notification) = 0;
  virtual void CancelAllScheduled() = 0;
};

}  // namespace engine
