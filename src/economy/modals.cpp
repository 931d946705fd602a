#include "account/user_manager.h"
#include "economy/chests/chest_box.h"
#include "economy/chests/kill_chest_modals.h"
#include "economy/chests/magic_chest_layer.h"
#include "economy/chests/token_chest.h"
#include "economy/games/magic_roll_layer.h"
#include "economy/games/mini_game.h"
#include "economy/games/pick_card_layer.h"
#include "economy/games/quest_modal.h"
#include "economy/islands/gem_island_layer.h"
#include "economy/offers/offer_modal.h"
#include "economy/payment_modal.h"
#include "economy/rewards/reward_box.h"
#include "economy/rewards/rewarded_ads_layer.h"
#include "economy/store/store_modals.h"
#include "economy/vault/vault_modal.h"
#include "foundation/modal_manager.h"
#include "foundation/paged_help.h"
#include "foundation/waitlist_manager.h"
#include "wire/account/offers.h"

// How the rest of the game opens the modals of this folder.
namespace game {

void ModalManager::OpenStoreModal(StoreType storeType, int bigBetIndex, bool sale) {
  auto* player = The<UserManager>().GetUser();
  const int32_t* kind = player ? player->experimentData.Get("ISXP") : nullptr;
  if (kind && *kind == 1) {
    Open<StoreModalNew>("StoreModalNew", storeType, bigBetIndex, sale);
  } else {
    Open<StoreModal>("StoreModal", storeType);
  }
}

void ModalManager::OpenClubOfferInfoModal(int itemIndex) {
  Open<ClubOfferInfoModal>("ClubOfferInfoModal", itemIndex);
}

void ModalManager::OpenMiniGame() { Open<MiniGame>("MiniGame"); }

void ModalManager::OpenQuestModal() { Open<QuestModal>("QuestModal"); }

void ModalManager::OpenChestBox(wire::ChestType type,
                                const wire::List<wire::ChestRewardData>& rewards, int roomCost) {
  Open<ChestBox>("ChestBoxNew", type, rewards, roomCost);
}

void ModalManager::OpenKillChestRewardsModal() { Open<KillChestRewardsModal>("RewardsReceived"); }

void ModalManager::OpenKillChestInfoModal(int, bool final) {
  auto* player = The<UserManager>().GetUser();
  const wire::ChestData meters = player ? player->chestData : wire::ChestData();
  if (ChestProgress::Of(meters.ChestKillMeter, meters.ChestKillMaxCap).full > 0) {
    Open<KillChestInfoModal>("KillChestInfoModal", final);
  } else if (final) {
    The<WaitlistManager>().tempPause = false;
  }
}

void ModalManager::OpenKillChestRewardsAfterTimer() {
  Open<KillChestRewardsAfterTimer>("KillChestRewardAfterTimer");
}

void ModalManager::OpenRewardBox() { Open<RewardBox>("RewardBox"); }

void ModalManager::OpenMagicChestLayer() { Open<MagicChestLayer>("MagicChestLayer"); }

void ModalManager::OpenPickCardLayer() { Open<PickCardLayer>("PickCardLayer"); }

void ModalManager::OpenRewardedAdsLayer() { Open<RewardedAdsLayer>("RewardedAdScreen"); }

void ModalManager::OpenGemIslandLayer() { Open<GemIslandLayer>("GemIslandLayer"); }

void ModalManager::OpenGemInfoModal() { Open<GemIslandInfoModal>("GemIslandInfoModal"); }

void ModalManager::OpenVault() { Open<VaultModal>("VaultModal"); }

void ModalManager::OpenVaultInfoModal() { Open<PagedHelp>("VaultInfoModal", 0); }

void ModalManager::OpenMagicRollLayer() { Open<MagicRollLayer>("MagicRollLayer"); }

void ModalManager::OpenMagicRollInfoModal() { Open<MagicRollInfoModal>("MagicRollInfoModal"); }

void ModalManager::OpenRamadanSaleModal(int coins, int gems, const std::string& diceID,
                                        bool pendingPurchase) {
  Open<RamadanSaleModal>("RamadanSaleModal", coins, gems, diceID, pendingPurchase);
}

void ModalManager::OpenSaleModal(const wire::Sale& sale, bool pendingPurchase) {
  if (sale.saleType == wire::SaleType::XmasSale) {
    Open<SaleModal>("ChristmasSaleModal", sale, pendingPurchase);
  } else if (sale.saleType == wire::SaleType::NewYearSale) {
    Open<SaleModal>("NewYearSaleModal", sale, pendingPurchase);
  }
}

void ModalManager::OpenNewbieOfferModal(int coins, int gems, int chestType,
                                        const std::string& diceId, const std::string& packageId,
                                        bool pendingPurchase) {
  Open<NewbieOfferModal>("NewbieOfferModal", coins, gems, chestType, diceId, packageId,
                         pendingPurchase);
}

void ModalManager::OpenPaymentModal(const std::string& itemStr, wire::GameCurrencyType type,
                                    int64_t count, ButtonAction action) {
  Open<PaymentModal>("PaymentModal", itemStr, type, count, std::move(action));
}

}  // namespace game
