#pragma once

#include "foundation/widgets/slide_shine.h"

namespace game {

// A SlideShine over the width of a usual button.
class SlideGlare : public SlideShine {};

}  // namespace game
