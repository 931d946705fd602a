#include "foundation/widgets/empty_touch.h"

#include "engine/component_type.h"

namespace game {
namespace {

const engine::Components<EmptyTouch> components;

}  // namespace
}  // namespace game
