#pragma once

#include <string>
#include <type_traits>
#include <typeinfo>

#include "engine/geometry.h"

namespace game {

using namespace engine;

// What an event carries: any struct, lent for the length of the raise. Raiser and listeners of a
// name agree on its class.
class EventData {
 public:
  template <class Payload>
  explicit EventData(const Payload& payload) : type_(&typeid(Payload)), payload_(&payload) {}

  // None when it is of another class.
  template <class Payload>
  const Payload* As() const {
    return *type_ == typeid(Payload) ? static_cast<const Payload*>(payload_) : nullptr;
  }

 private:
  const std::type_info* type_;
  const void* payload_;
};

// Payloads of a single value. Raisers and handlers may name the value alone.
struct EventDataStr {
  std::string value;
};
struct EventDataInt {
  int value = 0;
};
struct EventDataBool {
  bool value = false;
};
struct EventDataFloat {
  float value = 0;
};
struct EventDataVector3 {
  Vec2 value;
};

// The payload that carries a value: the value's own class, or one of the above.
template <class Value>
struct PayloadFor {
  using Type = Value;
};
template <>
struct PayloadFor<std::string> {
  using Type = EventDataStr;
};
template <>
struct PayloadFor<int> {
  using Type = EventDataInt;
};
template <>
struct PayloadFor<bool> {
  using Type = EventDataBool;
};
template <>
struct PayloadFor<float> {
  using Type = EventDataFloat;
};
template <>
struct PayloadFor<Vec2> {
  using Type = EventDataVector3;
};

// The payload as the class that the event's name carries; none when there is none or it is another.
template <class Payload>
const Payload* PayloadOf(const EventData* data) {
  return data ? data->As<Payload>() : nullptr;
}

}  // namespace game
