#include "foundation/main_thread_dispatcher.h"

namespace game {

void MainThreadDispatcher::Dispatch(std::function<void()> action) {
  World::Current()->Post(std::move(action));
}

void MainThreadDispatcher::Enqueue(const std::function<void()>& action) {
  World::Current()->Guard("MainThreadDispatcher", action);
}

}  // namespace game
