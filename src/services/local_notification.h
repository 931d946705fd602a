#pragma once

#include "foundation/singleton.h"

namespace game {

// Reminders that the phone shows while the game is not in front.
class LocalNotification : public Singleton<LocalNotification> {
 public:
  void Initialize();
};

}  // namespace game
