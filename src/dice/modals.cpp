#include "foundation/modal_manager.h"

#include "dice/collection/dice_unlock_modal.h"
#include "dice/collection/new_dice_info_modal.h"
#include "foundation/paged_help.h"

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

void ModalManager::OpenNewDiceInfoModal(const std::string& diceId, const std::string& name,
                                        NewDiceInfoType type, bool) {
  Open<NewDiceInfoModal>("NewDiceInfoModal", diceId, name, type);
}

void ModalManager::OpenDiceCollectionInfoModal(int page) {
  Open<PagedHelp>("DiceCollectionInfoModal", page - 1, page == 3);
}

void ModalManager::OpenCraftAnimationModal(const std::string&, const std::string&, int, int, int,
                                           int) {
  OpenTemplate("CraftAnimationModal");
}

void ModalManager::OpenDiceSelectModal(const std::string&) { OpenTemplate("DiceSelectModal"); }

void ModalManager::OpenTeachUndoModal() { OpenTemplate("TeachUndoModal"); }

void ModalManager::OpenDiceUnlockModal(const wire::List<wire::Text>& diceIds, int cp) {
  Open<DiceUnlockModal>("DiceUnlockModal", diceIds, cp);
}

}  // namespace game
