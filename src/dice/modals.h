/*
 * Declares how the rest of the game opens the dice dialogs, with light includes: the dialog
 * classes stay in the source file.
 */
#pragma once

#include <cstdint>
#include <string>

#include "wire/types.h"

namespace wire {
// Declared by name alone, which is enough for references and list parameters; a caller that builds
// one needs its full header.
struct DiceFaceData;
struct DiceReceived;
}  // namespace wire

namespace game {

// The fixed underlying type lets it be passed by value without its enumerators. The full
// definition must name the same type.
enum class NewDiceInfoType : int32_t;

// The dialogs of dices.
namespace modals {

void OpenCollectionModal();
void OpenDiceCollectionLayer();
void OpenDiceReceiveModal(const wire::List<wire::DiceReceived>& dices);
void OpenDiceFaceRecieveModal(const wire::DiceFaceData& diceFace);
void OpenDiceInfoModal(const std::string& id);
void OpenNewDiceInfoModal(const std::string& diceID, const std::string& diceName,
                          NewDiceInfoType type, bool isTutorial);
void OpenDiceCollectionInfoModal(int page);
void OpenCraftAnimationModal(const std::string& craftDiceId, int coins, int gemCount, int cp);
void OpenDiceSelectModal(const std::string& id);
void OpenTeachUndoModal();
void OpenDiceUnlockModal(const wire::List<wire::Text>& diceIds, int cp);

}  // namespace modals

}  // namespace game
