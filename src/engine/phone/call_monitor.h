#pragma once

#include "engine/phone/service.h"

namespace engine {

// Knows of the headset and of phone calls.
class CallMonitor : public Service {
 public:
  // True when a phone call begins, false when it ends.
  Signal<bool> onCall;
  virtual bool HasHeadset() = 0;
};

}  // namespace engine
