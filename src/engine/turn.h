#pragma once

#include "engine/bitmap.h"
#include "engine/drawn_item.h"
#include "engine/geometry.h"

namespace engine {

// A bitmap as it stands turned on the screen, smooth between its pixels and at its edges: fills the
// pixels of this part, row by row. `back` leads from the screen to the bitmap. Pixman can do it
// too, in more than twice the time.
void Turn(const Bitmap& bitmap, const Affine& back, const PixelBox& part, uint32_t* pixels);

}  // namespace engine
