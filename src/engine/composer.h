#pragma once

#include <vector>

#include "engine/bitmap.h"
#include "engine/crew.h"
#include "engine/drawn_item.h"

namespace engine {

// Puts the items onto the screen, the later ones in front, where it changed: on black, and in bands
// side by side. `changed` then lists the parts that were drawn, each once.
void Compose(const std::vector<DrawnItem>& items, Bitmap& screen, std::vector<PixelBox>& changed,
             Crew& crew);

}  // namespace engine
