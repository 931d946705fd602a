/*
 * Polls the back key on each update and raises one of two events; a missing modal manager counts
 * as no open modal.
 */
#include "home/home_back_handler.h"

#include "engine/component_type.h"
#include "engine/input.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"

namespace game {
namespace {

const Components<HomeBackHandler> components;

}  // namespace

void HomeBackHandler::OnUpdate() {
  if (!World::Current()->input->BackPressed()) return;
  auto* modals = ModalManager::Instance();
  Raise(modals && modals->IsModalOpen() ? "back-btn-pressed" : "back-btn-pressed-lobby");
}

}  // namespace game
