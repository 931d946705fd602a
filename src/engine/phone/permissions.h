#pragma once

#include "engine/phone/answer.h"

namespace engine {

enum class Permission { kMicrophone, kNotifications };

// What the player allows the application to do.
class Permissions {
 public:
  virtual ~Permissions() = default;
  virtual bool IsGranted(Permission permission) = 0;
  // Asks the player. The answer is whether it is granted now; most callers look again when the
  // application comes back to the front.
  virtual void Request(Permission permission, Answer<bool> granted = {}) = 0;
};

}  // namespace engine
