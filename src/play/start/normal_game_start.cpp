/*
 * Registers the component; its behaviour comes from the base modal.
 */
#include "play/start/normal_game_start.h"

#include "engine/component_type.h"

namespace game {
namespace {

const Components<NormalGameStart> components;

}  // namespace
}  // namespace game
