#include "clubs/feed/choose_dice_request_modal.h"

#include "engine/component_type.h"
#include "foundation/event_manager.h"

namespace game {
namespace {

const Components<ChooseDiceRequestModal> components;

}  // namespace

void ChooseDiceRequestModal::OnCreated() {
  BaseModal::OnCreated();
  ListenWhileShown("request-dice", this, &ChooseDiceRequestModal::RequestDice);
}

}  // namespace game
