#pragma once

#include <functional>
#include <utility>

namespace engine {
class Button;
}

namespace game {

using namespace engine;

// What a button of a dialog does. It gets the pressed button, or none where another way led there.
using ButtonAction = std::function<void(Button*)>;

// Runs an action that must happen exactly once, whichever way a dialog is left.
inline void RunOnce(ButtonAction& waiting) {
  if (ButtonAction action = std::exchange(waiting, {})) action(nullptr);
}

}  // namespace game
