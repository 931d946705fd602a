#pragma once

#include "foundation/singleton.h"

namespace game {

// Talking at the table.
class VoiceChatManager : public Singleton<VoiceChatManager> {
 public:
  void Logout() {}
};

}  // namespace game
