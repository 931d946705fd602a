#pragma once

#include "foundation/singleton.h"

namespace game {

// Hears from the phone when a call begins and ends.
class MessageReceiver : public Singleton<MessageReceiver> {
 public:
  void OnCreated() override;
  void CallMessage(bool isOnCall);
};

}  // namespace game
