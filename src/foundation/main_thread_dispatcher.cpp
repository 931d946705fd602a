/*
 * Passes work to the current world: Dispatch posts it for later, and Enqueue runs it at once under
 * a guard.
 */
#include "foundation/main_thread_dispatcher.h"

#include "foundation/singleton_steps.h"

namespace game {

template class Singleton<MainThreadDispatcher>;

void MainThreadDispatcher::Dispatch(std::function<void()> action) {
  World::Current()->Post(std::move(action));
}

void MainThreadDispatcher::Enqueue(const std::function<void()>& action) {
  World::Current()->Guard("MainThreadDispatcher", action);
}

}  // namespace game
