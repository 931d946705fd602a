#pragma once

#include <string>

#include "engine/phone/event_parameter.h"

namespace engine {

// Counts what players do, for the makers of the game.
class Analytics {
 public:
  virtual ~Analytics() = default;
  virtual void LogEvent(const std::string& name, const EventParameters& parameters = {}) = 0;
};

}  // namespace engine
