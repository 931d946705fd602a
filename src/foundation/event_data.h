#pragma once

#include <string>

#include "engine/geometry.h"

namespace game {

// The base of what an event carries. Raiser and listeners of a name agree on the class.
struct EventData {
  virtual ~EventData() = default;
};

struct EventDataStr : EventData {
  std::string value;
};
struct EventDataInt : EventData {
  int value = 0;
};
struct EventDataBool : EventData {
  bool value = false;
};
struct EventDataFloat : EventData {
  float value = 0;
};
struct EventDataVector3 : EventData {
  engine::Vec2 value;
};

// The payload as the class that the event's name carries; none when there is none or it is another.
template <class T>
const T* PayloadOf(const EventData* data) {
  return dynamic_cast<const T*>(data);
}

}  // namespace game
