#pragma once

#include <functional>

#include "engine/ref.h"
#include "engine/sprite.h"

namespace wire {
struct Gift;
}

namespace game {

using namespace engine;

// Hands over the picture of a gift: at once, or when its bundle has come. Never for a gift without
// one, or after its owner is gone.
void FindGiftPicture(const wire::Gift& gift, Target& owner,
                     std::function<void(const Sprite&)> found);

// Fetches those of all gifts ahead of their use.
void LoadGiftPictures();

}  // namespace game
