/*
 * Makes the component type known to the engine; its behaviour is all inherited.
 */
#include "foundation/widgets/empty_touch.h"

#include "engine/component_type.h"

namespace game {
namespace {

const Components<EmptyTouch> components;

}  // namespace
}  // namespace game
