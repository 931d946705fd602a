/*
 * Lets other code open the economy dialogs without including their classes. The wire types and
 * StoreType are only declared in advance, so a change to a modal or a message doesn't recompile
 * every caller.
 */
#pragma once

#include <cstdint>
#include <string>

#include "foundation/button_action.h"
#include "wire/types.h"

namespace wire {
// Declared but incomplete: enough for a reference in a signature, while a caller that builds the
// list needs the full definition.
struct ChestRewardData;
// With its underlying type given, an enum can be passed by value before its values are known. The
// type must match the one in the definition.
enum class ChestType : int32_t;
enum class GameCurrencyType : int32_t;
struct Sale;
}  // namespace wire

namespace game {

enum class StoreType : int32_t;

// The dialogs of the store, chests and games of chance.
namespace modals {

// bigBetIndex and sale have an effect only when StoreModalNew is the one that opens.
void OpenStoreModal(StoreType storeType, int bigBetIndex, bool sale);
void OpenClubOfferInfoModal(int itemIndex);
void OpenMiniGame();
void OpenQuestModal();
void OpenChestBox(wire::ChestType chestType, const wire::List<wire::ChestRewardData>& rewards,
                  int roomCost);
void OpenKillChestRewardsModal();
// pageNumber has no effect; only final reaches the modal.
void OpenKillChestInfoModal(int pageNumber, bool final);
void OpenKillChestRewardsAfterTimer();
void OpenRewardBox();
void OpenMagicChestLayer();
void OpenPickCardLayer();
void OpenRewardedAdsLayer();
void OpenGemIslandLayer();
void OpenGemInfoModal();
void OpenVault();
void OpenVaultInfoModal();
void OpenMagicRollLayer();
void OpenMagicRollInfoModal();
void OpenRamadanSaleModal(int coins, int gems, const std::string& diceID, bool pendingPurchase);
void OpenSaleModal(const wire::Sale& sale, bool pendingPurchase);
void OpenNewbieOfferModal(int coins, int gems, int chestType, const std::string& diceId,
                          const std::string& packageId, bool pendingPurchase);
void OpenPaymentModal(const std::string& itemStr, wire::GameCurrencyType type, int64_t count,
                      ButtonAction action);
void OpenClubOfferPaymentModal(const std::string& userGems, const std::string& pkgId,
                               ButtonAction action);

}  // namespace modals

}  // namespace game
