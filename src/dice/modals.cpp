#include "foundation/modal_manager.h"

// How the rest of the game opens the modals of this folder.
namespace game {

void ModalManager::OpenCollectionModal() { OpenTemplate("CollectionModal"); }

void ModalManager::OpenDiceCollectionLayer() { OpenTemplate("DiceCollectionLayer"); }

void ModalManager::OpenDiceReceiveModal(const wire::List<wire::DiceReceived>&) {
  OpenTemplate("DiceReceiveModal");
}

void ModalManager::OpenDiceFaceRecieveModal(const wire::DiceFaceData&) {
  OpenTemplate("DiceFaceReceiveModal");
}

void ModalManager::OpenDiceInfoModal(const std::string&) { OpenTemplate("DiceInfoModal"); }

void ModalManager::OpenNewDiceInfoModal(const std::string&, const std::string&, NewDiceInfoType,
                                        bool) {
  OpenTemplate("NewDiceInfoModal");
}

void ModalManager::OpenDiceCollectionInfoModal(int) { OpenTemplate("DiceCollectionInfoModal"); }

void ModalManager::OpenCraftAnimationModal(const std::string&, const std::string&, int, int, int,
                                           int) {
  OpenTemplate("CraftAnimationModal");
}

void ModalManager::OpenDiceSelectModal(const std::string&) { OpenTemplate("DiceSelectModal"); }

void ModalManager::OpenTeachUndoModal() { OpenTemplate("TeachUndoModal"); }

void ModalManager::OpenDiceUnlockModal(const wire::List<wire::Text>&, int) {
  OpenTemplate("DiceUnlockModal");
}

}  // namespace game
