#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "foundation/event_data.h"
#include "foundation/singleton.h"

namespace game {

// The event bus: components that do not know each other talk through named events. Listeners run at
// once, in the order in which they came, and end with their owner.
//
//   void OnEnabled() override { Listen("gold-update", this, &TopBar::OnGold); }
//   void OnDisabled() override { StopListening("gold-update", this, &TopBar::OnGold); }
class EventManager : public Singleton<EventManager> {
 public:
  template <class Owner, class Class>
  void StartListening(std::string_view eventName, Owner* owner,
                      void (Class::*handler)(const EventData*)) {
    Class* self = owner;
    Add(eventName, {Ref<Target>(self), Identity(handler),
                    [self, handler](const EventData* data) { (self->*handler)(data); }});
  }
  // Removes every registration of this handler.
  template <class Owner, class Class>
  void StopListening(std::string_view eventName, Owner* owner,
                     void (Class::*handler)(const EventData*)) {
    Class* self = owner;
    Remove(eventName, self, Identity(handler));
  }

  // Whether anyone listens.
  bool IsHeard(std::string_view eventName) const;

  void InvokeEvent(std::string_view eventName, const EventData* data);
  void TriggerEvent(std::string_view eventName) { InvokeEvent(eventName, nullptr); }
  void TriggerEvent(std::string_view eventName, const EventData& data) {
    InvokeEvent(eventName, &data);
  }
  void TriggerEvent(std::string_view eventName, std::string value);
  void TriggerEvent(std::string_view eventName, const char* value) {
    TriggerEvent(eventName, std::string(value));
  }
  void TriggerEvent(std::string_view eventName, int value);
  void TriggerEvent(std::string_view eventName, bool value);
  // The listeners survive a logout.
  void Reload() {}

 private:
  struct Listener {
    Ref<Target> owner;
    std::string handler;  // the bytes of the member pointer
    std::function<void(const EventData*)> call;
  };
  using YrEvent = std::vector<std::shared_ptr<Listener>>;

  template <class Handler>
  static std::string Identity(Handler handler) {
    return {reinterpret_cast<const char*>(&handler), sizeof(handler)};
  }
  void Add(std::string_view eventName, Listener listener);
  void Remove(std::string_view eventName, const Target* owner, const std::string& handler);

  std::unordered_map<std::string, YrEvent> eventDictionary_;
};

// Shorter forms that bear a bus which is already gone.
template <class Owner, class Class>
void Listen(std::string_view eventName, Owner* owner, void (Class::*handler)(const EventData*)) {
  if (auto* bus = EventManager::Instance()) bus->StartListening(eventName, owner, handler);
}
template <class Owner, class Class>
void StopListening(std::string_view eventName, Owner* owner,
                   void (Class::*handler)(const EventData*)) {
  if (auto* bus = EventManager::Instance()) bus->StopListening(eventName, owner, handler);
}
template <class... Value>
void Raise(std::string_view eventName, const Value&... value) {
  if (auto* bus = EventManager::Instance()) bus->TriggerEvent(eventName, value...);
}

}  // namespace game
