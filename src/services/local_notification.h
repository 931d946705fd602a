#pragma once

#include <string>

#include "engine/geometry.h"
#include "foundation/singleton.h"

namespace game {

// Reminders that the phone shows while the game is not in front.
class LocalNotification : public Singleton<LocalNotification> {
 public:
  void Initialize();
  // Under the given number, which replaces an earlier one, or under a free one when it is below 1.
  // Answers the number.
  int SendNotification(int id, const std::string& title, const std::string& message,
                       double delaySeconds, Color color);
  void CancelAllNotification();
};

}  // namespace game
