/*
 * Fills the dialog for a face given by the game, and marks that gift as shown by clearing the
 * pending reward. Closing it lets the dice tutorial continue.
 */
#include "dice/received/dice_face_receive_modal.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/dice_collection.h"

namespace game {
namespace {

const Components<DiceFaceReceiveModal> components;

}  // namespace

void DiceFaceReceiveModal::Initialize(const wire::DiceFaceData& diceFace) {
  displayName->SetText("Pawnhall Team");
  diceName->SetLocaleText(The<ConfigManager>().GetDiceCollectionInfo(diceFace.DiceID).diceName);
  faceName->SetText(Localized("FACE") + " " + std::to_string(diceFace.FaceID));
  dicePoster->Show(diceFace.DiceID, diceFace.FaceID);
  // Cleared last, since diceFace may refer to this very reward.
  The<UserManager>().pendingDiceFaceReward = nullptr;
}

void DiceFaceReceiveModal::Hide() {
  // Raised before the dialog is hidden by the base class.
  Raise("continue-dice-tutorial", true);
  BaseModal::Hide();
}

}  // namespace game
