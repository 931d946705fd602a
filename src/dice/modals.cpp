/*
 * Opens the dialogs about dices, so that callers need neither the dialog classes nor the names
 * they are opened by. Nearly all calls hand ModalManager a type, a name and the values for that
 * dialog; the collection layer goes through the lobby instead, and the undo lesson is opened by
 * its name alone.
 */
#include "dice/modals.h"

#include "dice/collection/dice_collection_info.h"
#include "dice/collection/new_dice_info_modal.h"
#include "dice/levels/collection_modal.h"
#include "dice/levels/dice_info_modal.h"
#include "dice/levels/dice_select_modal.h"
#include "dice/received/craft_animation_modal.h"
#include "dice/received/dice_face_receive_modal.h"
#include "dice/received/dice_receive_modal.h"
#include "dice/received/dice_unlock_modal.h"
#include "foundation/modal_manager.h"
#include "lobby/table_manager.h"

namespace game::modals {

void OpenCollectionModal() { The<ModalManager>().Open<CollectionModal>("CollectionModal"); }

// The collection is a page of the lobby.
void OpenDiceCollectionLayer() {
  // Without a lobby in the scene this does nothing.
  if (auto* lobby = TableManager::InScene()) lobby->OpenDiceCollection();
}

void OpenDiceReceiveModal(const wire::List<wire::DiceReceived>& dices) {
  The<ModalManager>().Open<DiceReceiveModal>("DiceReceiveModal", dices);
}

// The spelling of this function differs from the dialog's type and name, so a search for one
// misses the other.
void OpenDiceFaceRecieveModal(const wire::DiceFaceData& diceFace) {
  The<ModalManager>().Open<DiceFaceReceiveModal>("DiceFaceReceiveModal", diceFace);
}

void OpenDiceInfoModal(const std::string& id) {
  The<ModalManager>().Open<DiceInfoModal>("DiceInfoModal", id);
}

void OpenNewDiceInfoModal(const std::string& diceId, const std::string& name, NewDiceInfoType type,
                          bool isTutorial) {
  The<ModalManager>().Open<NewDiceInfoModal>("NewDiceInfoModal", diceId, name, type, isTutorial);
}

// Here the type lacks the "Modal" that the name ends with.
void OpenDiceCollectionInfoModal(int page) {
  The<ModalManager>().Open<DiceCollectionInfo>("DiceCollectionInfoModal", page);
}

// The three numbers go on in the order of CraftAnimationModal::Initialize: coins, gems, club
// points. All are int, so a swapped pair would still compile.
void OpenCraftAnimationModal(const std::string& craftDiceId, int coins, int gemCount, int cp) {
  The<ModalManager>().Open<CraftAnimationModal>("CraftAnimationModal", craftDiceId, coins, gemCount,
                                                cp);
}

void OpenDiceSelectModal(const std::string& id) {
  The<ModalManager>().Open<DiceSelectModal>("DiceSelectModal", id);
}

// Takes no dialog class and no values.
void OpenTeachUndoModal() { The<ModalManager>().OpenTemplate("TeachUndoModal"); }

void OpenDiceUnlockModal(const wire::List<wire::Text>& diceIds, int cp) {
  The<ModalManager>().Open<DiceUnlockModal>("DiceUnlockModal", diceIds, cp);
}

}  // namespace game::modals
