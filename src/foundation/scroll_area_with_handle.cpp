#include "foundation/scroll_area_with_handle.h"

#include "engine/component_type.h"
#include "engine/graphic.h"

namespace game {
namespace {

const engine::Components<ScrollAreaWithHandle> components;

}  // namespace

void ScrollAreaWithHandle::OnCreated() {
  ScrollView::OnCreated();
  // Layouts give one to a plain ScrollView only.
  if (!Owner().Get<engine::Mask>()) Owner().Add<engine::Mask>();
}

}  // namespace game
