/*
 * Opens the dialog that closes the first lesson, by template name.
 */
#include "tutorial/modals.h"

#include "foundation/modal_manager.h"

namespace game::modals {

void OpenTutorialCompletedModal() { The<ModalManager>().OpenTemplate("TutorialCompletedModal"); }

}  // namespace game::modals
