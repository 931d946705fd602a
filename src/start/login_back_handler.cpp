/*
 * Checks the back key on each update and has ModalManager open the quit dialog when it is pressed.
 */
#include "start/login_back_handler.h"

#include "engine/component_type.h"
#include "engine/input.h"
#include "foundation/modal_manager.h"

namespace game {
namespace {

const Components<LoginBackHandler> components;

}  // namespace

void LoginBackHandler::OnUpdate() {
  if (!World::Current()->input->BackPressed()) return;
  The<ModalManager>().OpenGameQuit();
}

}  // namespace game
