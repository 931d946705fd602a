#include "foundation/modal_manager.h"

// How the rest of the game opens the modals of this folder.
namespace game {

void ModalManager::OpenSnakeLadderRulesModal() { OpenTemplate("SnakeLadderRulesModal"); }

}  // namespace game
