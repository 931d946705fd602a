#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "foundation/event_data.h"
#include "foundation/singleton.h"

namespace game {

// The event bus: components that do not know each other talk through named events. Listeners run at
// once, in the order in which they came, and end with their owner. A screen says once, when it is
// created, what it listens to:
//
//   void OnCreated() override {
//     ListenWhileShown("hud-update", this, &TopBar::ShowBalances);
//   }
//
// A handler takes nothing, the payload (const EventSendClubListData&), its single value (int), or a
// pointer that is none when the event was raised without it.
class EventManager : public Singleton<EventManager> {
 public:
  template <class Owner, class Class, class... Payload>
  void StartListening(std::string_view eventName, Owner* owner,
                      void (Class::*handler)(Payload...)) {
    Class* self = owner;
    Add(eventName, {Ref<Target>(self), Identity(handler), Hearing(self, handler)});
  }
  // Hears nothing while the component is hidden or switched off.
  template <class Owner, class Class, class... Payload>
  void StartListeningWhileShown(std::string_view eventName, Owner* owner,
                                void (Class::*handler)(Payload...)) {
    Class* self = owner;
    Add(eventName, {Ref<Target>(self), Identity(handler), Hearing(self, handler), owner});
  }
  // Removes every registration of this handler.
  template <class Owner, class Class, class... Payload>
  void StopListening(std::string_view eventName, Owner* owner, void (Class::*handler)(Payload...)) {
    Class* self = owner;
    Remove(eventName, self, Identity(handler));
  }

  // Whether anyone listens.
  bool IsHeard(std::string_view eventName) const;

  void InvokeEvent(std::string_view eventName, const EventData* data);
  void TriggerEvent(std::string_view eventName) { InvokeEvent(eventName, nullptr); }
  // With a payload, or the single value of one.
  template <class Value>
  void TriggerEvent(std::string_view eventName, const Value& value) {
    if constexpr (std::is_convertible_v<Value, std::string>) {
      Trigger(eventName, EventDataStr{value});
    } else {
      Trigger(eventName, typename PayloadFor<Value>::Type{value});
    }
  }
  // The listeners survive a logout.
  void Reload() {}

  // For tests: hears every event, before its listeners do and also when there are none.
  static inline std::function<void(std::string_view eventName, const EventData* data)> witness;

 private:
  struct Listener {
    Ref<Target> owner;
    std::string handler;  // the bytes of the member pointer
    std::function<void(const EventData*)> call;
    const Component* shown = nullptr;  // hears only while this runs
    bool IsListening() const { return owner && (!shown || shown->IsRunning()); }
  };
  using YrEvent = std::vector<std::shared_ptr<Listener>>;

  template <class Handler>
  static std::string Identity(Handler handler) {
    return {reinterpret_cast<const char*>(&handler), sizeof(handler)};
  }
  template <class Payload>
  void Trigger(std::string_view eventName, const Payload& payload) {
    EventData data(payload);
    InvokeEvent(eventName, &data);
  }
  template <class Class>
  static auto Hearing(Class* self, void (Class::*handler)()) {
    return [self, handler](const EventData*) { (self->*handler)(); };
  }
  template <class Class, class Argument>
  static auto Hearing(Class* self, void (Class::*handler)(Argument)) {
    return [self, handler](const EventData* data) { (self->*handler)(Read<Argument>(data)); };
  }
  template <class Argument>
  static Argument Read(const EventData* data) {
    if constexpr (std::is_same_v<Argument, const EventData*>) {
      return data;
    } else if constexpr (std::is_pointer_v<Argument>) {
      return PayloadOf<std::remove_const_t<std::remove_pointer_t<Argument>>>(data);
    } else {
      using Value = std::remove_cvref_t<Argument>;
      using Payload = typename PayloadFor<Value>::Type;
      const Payload* payload = PayloadOf<Payload>(data);
      if (!payload) throw std::runtime_error("the event lacks its payload");
      if constexpr (std::is_same_v<Payload, Value>) {
        return *payload;
      } else {
        return payload->value;
      }
    }
  }
  void Add(std::string_view eventName, Listener listener);
  void Remove(std::string_view eventName, const Target* owner, const std::string& handler);

  std::unordered_map<std::string, YrEvent> eventDictionary_;
};

// Shorter forms that bear a bus which is already gone.
template <class Owner, class Class, class... Payload>
void Listen(std::string_view eventName, Owner* owner, void (Class::*handler)(Payload...)) {
  if (auto* bus = EventManager::Instance()) bus->StartListening(eventName, owner, handler);
}
template <class Owner, class Class, class... Payload>
void ListenWhileShown(std::string_view eventName, Owner* owner,
                      void (Class::*handler)(Payload...)) {
  if (auto* bus = EventManager::Instance()) {
    bus->StartListeningWhileShown(eventName, owner, handler);
  }
}
template <class Owner, class Class, class... Payload>
void StopListening(std::string_view eventName, Owner* owner, void (Class::*handler)(Payload...)) {
  if (auto* bus = EventManager::Instance()) bus->StopListening(eventName, owner, handler);
}
template <class... Value>
void Raise(std::string_view eventName, const Value&... value) {
  if (auto* bus = EventManager::Instance()) bus->TriggerEvent(eventName, value...);
}

}  // namespace game
