/*
 * Polls the keyboard on each update and fires animator triggers named after the roll. The derived
 * class handles the base's keys first and then adds its own.
 */
#include "foundation/widgets/dice_trigger.h"

#include "engine/component_type.h"
#include "engine/input.h"
#include "engine/world.h"

namespace game {
namespace {

const Components<Dice_Trigger, DiceTrigger> components;

}  // namespace

void Dice_Trigger::Roll(std::string_view trigger) {
  DiceAnim->SetTrigger("rollagain");
  DiceAnim->SetTrigger(trigger);
}

void Dice_Trigger::OnUpdate() {
  World& world = *World::Current();
  // The upper bound is excluded, so the number is 1 to 6.
  if (world.input->KeyPressed('a')) Roll("roll" + std::to_string(world.random.Int(1, 7)));
  if (world.input->KeyPressed('s')) Roll("roll6");
}

void DiceTrigger::OnUpdate() {
  Dice_Trigger::OnUpdate();
  if (World::Current()->input->KeyPressed('d')) Roll("roll6_V2");
}

}  // namespace game
