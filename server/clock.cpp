/*
 * Ties later steps to the life of one owner: each step holds a weak pointer, checked before it
 * runs.
 */
#include "server/clock.h"

#include <utility>

namespace server {

Timers::Timers(Clock& clock) : clock_(clock), owner_(std::make_shared<char>()) {}

void Timers::After(double seconds, std::function<void()> step) {
  clock_.After(seconds, [owner = std::weak_ptr(owner_), step = std::move(step)] {
    if (!owner.expired()) step();
  });
}

}  // namespace server
