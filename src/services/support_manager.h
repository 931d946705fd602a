#pragma once

#include "foundation/singleton.h"

namespace game {

// The way to customer support.
class SupportManager : public Singleton<SupportManager> {
 public:
  void Initialize();
  // The next player is somebody else.
  void Reload();
};

}  // namespace game
