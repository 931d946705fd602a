#include "foundation/scroll_area_with_handle.h"

#include "engine/component_type.h"
#include "engine/graphic.h"

namespace game {
namespace {

const Components<ScrollAreaWithHandle> components;

}  // namespace

void ScrollAreaWithHandle::OnCreated() {
  ScrollView::OnCreated();
  // Layouts give one to a plain ScrollView only.
  if (!Owner().Get<Mask>()) Owner().Add<Mask>();
}

}  // namespace game
