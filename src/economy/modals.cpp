/*
 * Opens each dialog through the ModalManager, so that callers need not know the modal classes. The
 * template argument gives the class, the string names the scene, and what follows are the
 * arguments for the dialog. For the offers these match the parameters of the modal's Initialize,
 * so both must change together. Most functions only pass things on; the store, the kill chest info
 * and the sales first decide what to open, if anything.
 */
#include "economy/modals.h"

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
#include "economy/store/club_offer_payment_modal.h"
#include "economy/store/store_modals.h"
#include "economy/vault/vault_modal.h"
#include "foundation/modal_manager.h"
#include "foundation/paged_help.h"
#include "wire/economy/offers.h"

namespace game::modals {

void OpenStoreModal(StoreType storeType, int bigBetIndex, bool sale) {
  auto* player = The<UserManager>().GetUser();
  // Null without a user or without this experiment, and both cases count as not being in it.
  const int32_t* kind = player ? player->experimentData.Get("ISXP") : nullptr;
  // Only that one has the packs of each big bet.
  if (storeType == StoreType::BigBet || (kind && *kind == 1)) {
    // A big bet store always opens here, whatever the experiment says. Any other type does so only
    // for the value 1; with 0, 2 or no entry it gets the older modal.
    The<ModalManager>().Open<StoreModalNew>("StoreModalNew", storeType, bigBetIndex, sale);
  } else {
    // This modal takes neither the index nor the sale flag, so both are dropped here.
    The<ModalManager>().Open<StoreModal>("StoreModal", storeType);
  }
}

void OpenClubOfferInfoModal(int itemIndex) {
  The<ModalManager>().Open<ClubOfferInfoModal>("ClubOfferInfoModal", itemIndex);
}

void OpenMiniGame() { The<ModalManager>().Open<MiniGame>("MiniGame"); }

void OpenQuestModal() { The<ModalManager>().Open<QuestModal>("QuestModal"); }

void OpenChestBox(wire::ChestType type, const wire::List<wire::ChestRewardData>& rewards,
                  int roomCost) {
  // The scene is not named after the class here, nor in some functions below. Renaming a class
  // must leave these strings alone.
  The<ModalManager>().Open<ChestBox>("ChestBoxNew", type, rewards, roomCost);
}

void OpenKillChestRewardsModal() {
  The<ModalManager>().Open<KillChestRewardsModal>("RewardsReceived");
}

// The page number is ignored. Without a user or a full kill chest nothing opens, and the caller
// isn't told. The user is checked first, so FullChests is not asked when there is none.
void OpenKillChestInfoModal(int, bool final) {
  if (The<UserManager>().GetUser() && FullChests(wire::ChestType::KillChest) > 0) {
    The<ModalManager>().Open<KillChestInfoModal>("KillChestInfoModal", final);
  }
}

void OpenKillChestRewardsAfterTimer() {
  The<ModalManager>().Open<KillChestRewardsAfterTimer>("KillChestRewardAfterTimer");
}

void OpenRewardBox() { The<ModalManager>().Open<RewardBox>("RewardBox"); }

void OpenMagicChestLayer() { The<ModalManager>().Open<MagicChestLayer>("MagicChestLayer"); }

void OpenPickCardLayer() { The<ModalManager>().Open<PickCardLayer>("PickCardLayer"); }

void OpenRewardedAdsLayer() { The<ModalManager>().Open<RewardedAdsLayer>("RewardedAdScreen"); }

void OpenGemIslandLayer() { The<ModalManager>().Open<GemIslandLayer>("GemIslandLayer"); }

void OpenGemInfoModal() { The<ModalManager>().Open<GemIslandInfoModal>("GemIslandInfoModal"); }

void OpenVault() { The<ModalManager>().Open<VaultModal>("VaultModal"); }

// Uses PagedHelp itself, as this help needs no fields of its own. The gem help has its own class
// because of its extra label.
void OpenVaultInfoModal() { The<ModalManager>().Open<PagedHelp>("VaultInfoModal"); }

void OpenMagicRollLayer() { The<ModalManager>().Open<MagicRollLayer>("MagicRollLayer"); }

void OpenMagicRollInfoModal() {
  The<ModalManager>().Open<MagicRollInfoModal>("MagicRollInfoModal");
}

// diceID is passed along to match the modal's Initialize, which doesn't use it.
void OpenRamadanSaleModal(int coins, int gems, const std::string& diceID, bool pendingPurchase) {
  The<ModalManager>().Open<RamadanSaleModal>("RamadanSaleModal", coins, gems, diceID,
                                             pendingPurchase);
}

// One class serves both sales and only the scene differs. SaleModal picks its catalogue by its own
// saleType and not by sale.saleType, so the scene opened here must suit the sale. A sale of
// another type opens nothing.
void OpenSaleModal(const wire::Sale& sale, bool pendingPurchase) {
  if (sale.saleType == wire::SaleType::XmasSale) {
    The<ModalManager>().Open<SaleModal>("ChristmasSaleModal", sale, pendingPurchase);
  } else if (sale.saleType == wire::SaleType::NewYearSale) {
    The<ModalManager>().Open<SaleModal>("NewYearSaleModal", sale, pendingPurchase);
  }
}

void OpenNewbieOfferModal(int coins, int gems, int chestType, const std::string& diceId,
                          const std::string& packageId, bool pendingPurchase) {
  // Coins, gems and chestType are all plain ints, so the compiler won't notice if two of them are
  // swapped.
  The<ModalManager>().Open<NewbieOfferModal>("NewbieOfferModal", coins, gems, chestType, diceId,
                                             packageId, pendingPurchase);
}

void OpenPaymentModal(const std::string& itemStr, wire::GameCurrencyType type, int64_t count,
                      ButtonAction action) {
  // The action came by value and is moved on, which spares a copy; it must not be used after this
  // line.
  The<ModalManager>().Open<PaymentModal>("PaymentModal", itemStr, type, count, std::move(action));
}

void OpenClubOfferPaymentModal(const std::string& userGems, const std::string& pkgId,
                               ButtonAction action) {
  The<ModalManager>().Open<ClubOfferPaymentModal>("ClubOfferPurchaseModal", userGems, pkgId,
                                                  std::move(action));
}

}  // namespace game::modals
