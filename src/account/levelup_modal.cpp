/*
 * Fills the level-up dialog with the level and its title from ConfigManager, and plays the sound
 * for it. When the dialog has gone, an event tells the rest of the game.
 */
#include "account/levelup_modal.h"

#include "account/config_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"

namespace game {
namespace {

const Components<LevelupModal> components;

}  // namespace

void LevelupModal::Initialize(int levelReached) {
  level->SetText(std::to_string(levelReached));
  signature->SetText(The<ConfigManager>().GetSignForLevel(levelReached));
  PlaySound("new_level");
}

void LevelupModal::HideDone() {
  // The base class does its part first, so the event is raised after that.
  BaseModal::HideDone();
  Raise("new-level-seen");
}

}  // namespace game
