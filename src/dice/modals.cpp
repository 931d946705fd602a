#include "foundation/modal_manager.h"

#include "dice/collection/dice_collection_info.h"
#include "dice/collection/new_dice_info_modal.h"
#include "dice/levels/collection_modal.h"
#include "dice/levels/dice_info_modal.h"
#include "dice/levels/dice_select_modal.h"
#include "dice/received/craft_animation_modal.h"
#include "dice/received/dice_face_receive_modal.h"
#include "dice/received/dice_receive_modal.h"
#include "dice/received/dice_unlock_modal.h"

// How the rest of the game opens the modals of this folder.
namespace game {

void ModalManager::OpenCollectionModal() { Open<CollectionModal>("CollectionModal"); }

void ModalManager::OpenDiceCollectionLayer() { OpenTemplate("DiceCollectionLayer"); }

void ModalManager::OpenDiceReceiveModal(const wire::List<wire::DiceReceived>& dices) {
  Open<DiceReceiveModal>("DiceReceiveModal", dices);
}

void ModalManager::OpenDiceFaceRecieveModal(const wire::DiceFaceData& diceFace) {
  Open<DiceFaceReceiveModal>("DiceFaceReceiveModal", diceFace);
}

void ModalManager::OpenDiceInfoModal(const std::string& id) {
  Open<DiceInfoModal>("DiceInfoModal", id);
}

void ModalManager::OpenNewDiceInfoModal(const std::string& diceId, const std::string& name,
                                        NewDiceInfoType type, bool isTutorial) {
  Open<NewDiceInfoModal>("NewDiceInfoModal", diceId, name, type, isTutorial);
}

void ModalManager::OpenDiceCollectionInfoModal(int page) {
  Open<DiceCollectionInfo>("DiceCollectionInfoModal", page);
}

void ModalManager::OpenCraftAnimationModal(const std::string& baseDiceId,
                                           const std::string& craftDiceId, int count, int coins,
                                           int gemCount, int cp) {
  Open<CraftAnimationModal>("CraftAnimationModal", baseDiceId, craftDiceId, count, coins, gemCount,
                            cp);
}

void ModalManager::OpenDiceSelectModal(const std::string& id) {
  Open<DiceSelectModal>("DiceSelectModal", id);
}

void ModalManager::OpenTeachUndoModal() { OpenTemplate("TeachUndoModal"); }

void ModalManager::OpenDiceUnlockModal(const wire::List<wire::Text>& diceIds, int cp) {
  Open<DiceUnlockModal>("DiceUnlockModal", diceIds, cp);
}

}  // namespace game
