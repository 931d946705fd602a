#include "account/user_manager.h"
#include "account/waitlist_manager.h"
#include "economy/payment_modal.h"
#include "foundation/modal_manager.h"
#include "wire/account/offers.h"

// How the rest of the game opens the modals of this folder.
namespace game {

namespace {

const UserData* Player() {
  auto* users = UserManager::Instance();
  return users ? users->userData.get() : nullptr;
}

}  // namespace

void ModalManager::OpenStoreModal(StoreType, int, bool) {
  auto* player = Player();
  const int32_t* kind = player ? player->experimentData.Get("ISXP") : nullptr;
  OpenTemplate(kind && *kind == 1 ? "StoreModalNew" : "StoreModal");
}

void ModalManager::OpenClubOfferInfoModal(int) { OpenTemplate("ClubOfferInfoModal"); }

void ModalManager::OpenMiniGame() { OpenTemplate("MiniGame"); }

void ModalManager::OpenQuestModal() { OpenTemplate("QuestModal"); }

void ModalManager::OpenChestBox(wire::ChestType, const wire::List<wire::ChestRewardData>&, int) {
  OpenTemplate("ChestBoxNew");
}

void ModalManager::OpenKillChestRewardsModal() { OpenTemplate("RewardsReceived"); }

void ModalManager::OpenKillChestInfoModal(int, bool final) {
  auto* player = Player();
  const auto* chest = player ? &player->chestData : nullptr;
  if (chest && chest->ChestKillMeter >= chest->ChestKillMaxCap) {
    OpenTemplate("KillChestInfoModal");
  } else if (auto* waiting = WaitlistManager::Instance(); waiting && final) {
    waiting->tempPause = false;
  }
}

void ModalManager::OpenKillChestRewardsAfterTimer() { OpenTemplate("KillChestRewardAfterTimer"); }

void ModalManager::OpenRewardBox() { OpenTemplate("RewardBox"); }

void ModalManager::OpenMagicChestLayer() { OpenTemplate("MagicChestLayer"); }

void ModalManager::OpenPickCardLayer() { OpenTemplate("PickCardLayer"); }

void ModalManager::OpenRewardedAdsLayer() { OpenTemplate("RewardedAdScreen"); }

void ModalManager::OpenGemIslandLayer() { OpenTemplate("GemIslandLayer"); }

void ModalManager::OpenGemInfoModal() { OpenTemplate("GemIslandInfoModal"); }

void ModalManager::OpenVault() { OpenTemplate("VaultModal"); }

void ModalManager::OpenVaultInfoModal() { OpenTemplate("VaultInfoModal"); }

void ModalManager::OpenMagicRollLayer() { OpenTemplate("MagicRollLayer"); }

void ModalManager::OpenMagicRollInfoModal() { OpenTemplate("MagicRollInfoModal"); }

void ModalManager::OpenRamadanSaleModal(int, int, const std::string&, bool) {
  OpenTemplate("RamadanSaleModal");
}

void ModalManager::OpenSaleModal(const wire::Sale& sale, bool) {
  if (sale.saleType == wire::SaleType::XmasSale) OpenTemplate("ChristmasSaleModal");
  if (sale.saleType == wire::SaleType::NewYearSale) OpenTemplate("NewYearSaleModal");
}

void ModalManager::OpenNewbieOfferModal(int, int, int, const std::string&, const std::string&,
                                        bool) {
  OpenTemplate("NewbieOfferModal");
}

void ModalManager::OpenPaymentModal(const std::string& itemStr, wire::GameCurrencyType type,
                                    int64_t count, ButtonAction action) {
  Open<PaymentModal>("PaymentModal", itemStr, type, count, std::move(action));
}

}  // namespace game
