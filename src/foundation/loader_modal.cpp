/*
 * Holds only the component entry of LoaderModal, whose methods are inline.
 */
#include "foundation/loader_modal.h"

#include "engine/component_type.h"

namespace game {
namespace {

const Components<LoaderModal> components;

}  // namespace
}  // namespace game
