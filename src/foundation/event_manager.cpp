#include "foundation/event_manager.h"

#include <algorithm>

#include "foundation/singleton_steps.h"

namespace game {

template class Singleton<EventManager>;

void EventManager::Add(std::string_view eventName, Listener listener) {
  YrEvent& listeners = eventDictionary_[std::string(eventName)];
  // Every lobby and every table brings its own, and those of the last one have ended.
  std::erase_if(listeners, [](const auto& each) { return !each->owner; });
  listeners.push_back(std::make_shared<Listener>(std::move(listener)));
}

void EventManager::Remove(std::string_view eventName, const Target* owner,
                          const std::string& handler) {
  auto found = eventDictionary_.find(std::string(eventName));
  if (found == eventDictionary_.end()) return;
  std::erase_if(found->second, [&](const auto& listener) {
    if (listener->owner && (listener->owner != owner || listener->handler != handler)) return false;
    // A raise that is under way skips it.
    listener->owner = nullptr;
    return true;
  });
}

bool EventManager::IsHeard(std::string_view eventName) const {
  auto found = eventDictionary_.find(std::string(eventName));
  return found != eventDictionary_.end() &&
         std::ranges::any_of(found->second,
                             [](const auto& listener) { return listener->IsListening(); });
}

void EventManager::InvokeEvent(std::string_view eventName, const EventData* data) {
  if (witness) witness(eventName, data);
  auto found = eventDictionary_.find(std::string(eventName));
  if (found == eventDictionary_.end()) return;
  // Those who begin to listen meanwhile hear the next one.
  YrEvent hearing = found->second;
  for (const auto& listener : hearing) {
    if (!listener->IsListening()) continue;
    World::Current()->Guard(eventName, [&] { listener->call(data); });
  }
}

}  // namespace game
