#pragma once

#include <functional>

namespace engine {
class Button;
}

namespace game {

// What a button of a dialog does. It gets the pressed button, or none where another way led there.
using ButtonAction = std::function<void(engine::Button*)>;

}  // namespace game
