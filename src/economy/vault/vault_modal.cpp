/*
 * Runs the vault dialog and its tile in the lobby, both drawn from the current user's vault fields
 * and the level's entry in the configuration. The dialog first offers the purchase; a
 * "vault-reward" event switches it to the reward view, where a tap on collect starts a chain of
 * coins, chest and gems. rewardState_ marks the place in that chain and turns away taps and events
 * that come at the wrong moment. The tile shows the fill level and swings its picture while a full
 * vault has not been looked at, which the dialog ends through a flag on the user and an event.
 */
#include "economy/vault/vault_modal.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/chests/filled_chest.h"
#include "economy/modals.h"
#include "economy/store/store_prices.h"
#include "engine/bundle.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/asset_manager.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/widgets/currency_flight.h"
#include "foundation/yr_time.h"
#include "wire/economy/chest.h"
#include "wire/economy/purchase.h"
#include "wire/economy/vault_config.h"

namespace game {
namespace {

const Components<VaultModal, VaultLobbyTile> components;

constexpr int kIcons = 30;

// None while there is no vault.
const wire::Vault* CurrentVault() {
  const auto& levels = The<ConfigManager>().GetVaultConfig().levels;
  // Levels are keyed by their number written as text, so a level without an entry, 0 included if
  // it has none, gives null.
  const auto* level = levels.Get(std::to_string(CurrentUser().vaultLevel));
  return level ? level->get() : nullptr;
}

// The level that opens it.
std::string UnlockLevel() {
  return std::to_string(The<ConfigManager>().GetLevelForXp(CurrentUser().vaultMinXp));
}

}  // namespace

// The order of the tests decides. Too little xp means locked whatever the coins are, and full is
// tested before empty, so 0 coins with a capacity of 0 counts as full.
VaultState StateOf(int xp, int minXp, int level, int coins, int capacity) {
  if (xp < minXp) return VaultState::kLocked;
  if (level == 0) return VaultState::kClosed;
  if (coins >= capacity) return VaultState::kFull;
  return coins <= 0 ? VaultState::kEmpty : VaultState::kHalf;
}

int VaultDiscount(int coins, int gain) {
  // With 1500 coins and a gain of 1000 the surplus is 500, which gives 50. The first test also
  // keeps a gain of 0 out of the division.
  return gain <= 0 || coins - gain < 1 ? 0 : int(float(coins - gain) / float(gain) * 100);
}

// --- The vault ---

void VaultModal::OnCreated() {
  ListenWhileShown("vault-reward", this, &VaultModal::OnRewardsReceived);
  ListenWhileShown("chest-open-done", this, &VaultModal::ChestOpenDone);
  ListenWhileShown("user-get", this, &VaultModal::ShowContents);
  LoadVault();
}

void VaultModal::Initialize() {
  UserData& user = CurrentUser();
  rewardState_ = RewardState::kReady;
  buyView->SetActive(true);
  rewardView->SetActive(false);
  if (user.vaultLevel != 0) {
    // The flag keeps the lobby tile from starting its swing at its next Initialize; the event
    // stops a swing that is already running.
    user.vaultAnimShown = true;
    Raise("vault-anim-update");
  }
  ShowContents();
}

void VaultModal::ShowContents() {
  const UserData& user = CurrentUser();
  const wire::Vault* vault = CurrentVault();
  int capacity = vault ? vault->capacity : 0;
  // A level that the configuration lacks is passed as 0 and so shown as closed, not as full with a
  // capacity of 0.
  VaultState state =
      StateOf(user.xp, user.vaultMinXp, vault ? user.vaultLevel : 0, user.vaultCoins, capacity);
  // Relies on the order of the enum: the states after kClosed are the open ones.
  bool isOpen = state > VaultState::kClosed;
  lockIcon->SetActive(!isOpen);
  coinsAnim->SetActive(isOpen);
  floatBtn->SetActive(state == VaultState::kEmpty);
  buyButton->Owner().SetActive(isOpen);
  constexpr const char* kTexts[] = {"UNLOCK_LEVEL", "PIGGY_UNAVAILABLE", "PIGGY_EMPTY_MSG",
                                    "PIGGY_HALF_MSG", "PIGGY_FULL_MSG"};
  // The texts are indexed by the state and have to stay in the order of VaultState.
  vaultInfo->SetTag(kTexts[int(state)], {{"LVL", UnlockLevel()}});
  int discount = vault ? VaultDiscount(user.vaultCoins, vault->gain) : 0;
  discountObject->SetActive(discount > 0);
  // More coins than the price buys elsewhere. Without the sign it reads like a discount.
  discountPercent->SetText("+" + std::to_string(discount) + " %");
  vaultCoinsText->SetText(NumberFormatter::ToSimpleK(user.vaultCoins));
  bool hasGems = vault && !vault->bonusItems.empty() && vault->bonusItems[0];
  vaultGemsText->SetText(NumberFormatter::ToSimpleK(hasGems ? vault->bonusItems[0]->value : 0));

  const auto& options = The<ConfigManager>().GetStoreConfig("vault_store").options;
  // Level 1 takes the first option. Level 0 wraps round to a huge index, which the bounds check
  // below refuses.
  size_t index = size_t(user.vaultLevel) - 1;
  if (!isOpen || index >= options.size()) return buyButton->Owner().SetActive(false);
  buyButton->SetPackageId(options[index].pkgId);
  buyButton->SetCost(prices::TextOf(options[index]));
  buyButton->Toggle(user.vaultCoins > 0);
}

void VaultModal::OnUpdate() {
  const UserData& user = CurrentUser();
  bool isOpen = user.vaultTimeLeft > 0 && user.vaultLevel != 0;
  // Counts down to the closing of an open vault, otherwise to the next one. At 0 the last text
  // stays.
  float left = isOpen ? user.vaultTimeLeft : user.vaultNextAvailable;
  if (left > 0) timerText->SetText(YRTime::FormatTime(int32_t(left), 2, false));
}

void VaultModal::OpenInfoPopup() { modals::OpenVaultInfoModal(); }

void VaultModal::ShowFloatMessage() { FloatMessage("PIGGY_EMPTY_MSG"); }

// --- What was in it ---

void VaultModal::LoadVault() {
  The<AssetManager>().GetVaultAnim(
      {*this, [this](const AssetManager::BundlePointer& bundle) {
         Template source = bundle ? bundle->FindTemplate("Vault") : Template();
         Object& own = vault->Owner();
         // The new vault is created beside the old one under the same parent. Without a template
         // or an Animator on it the old one stays in use.
         Animator* other = source ? Instantiate(source, own.Parent()).Get<Animator>() : nullptr;
         if (!other) return;
         // The reference own was taken from the old animator, so it still names the old object
         // here; vault is only repointed afterwards.
         own.Destroy();
         vault = other;
         // The other one may be open already, and emptied.
         if (rewardView->IsActive()) vault->SetTrigger("open");
         // Triggers sent to the old animator are lost with it, so they are sent again to match how
         // far the reward has come.
         if (rewardState_ != RewardState::kReady) vault->SetTrigger("empty");
       }});
}

void VaultModal::OnRewardsReceived(const EventDataVaultRewardAck& reward) {
  if (!reward.vaultRewardAck) return;
  const wire::VaultRewardAck& goods = *reward.vaultRewardAck;
  // Kept until the coins have landed, when OpenChest needs it.
  chestRewardData_ = Filled(goods.chestRewardData);
  rewardState_ = RewardState::kReady;
  wonCoins->SetText(NumberFormatter::ToSimpleK(double(goods.vaultCoins)));
  wonGems->SetText(NumberFormatter::ToSimpleK(double(goods.vaultGems)));
  Raise("vault-full-update");
  buyView->SetActive(false);
  rewardView->SetActive(true);
  for (auto& done : {coins_done, gems_done, chest_done}) done->SetActive(false);
  collectText->SetTag("COLLECT");
  collectButton->SetActive(true);
  OpenReward();
}

void VaultModal::OpenReward() {
  vault->SetTrigger("open");
  After(0.3f, [] { PlaySound("vault_open"); });
  rewardObject->SetLocalPosition({0, -800});
  // The goods start 800 units lower, wait 1.4 seconds for the vault to open and rise for 0.7, so
  // they are in place after 2.1 seconds.
  Sequence().Wait(1.4f).Append(MoveLocalY(*rewardObject, 0, 0.7f).SetEase(Ease::kInOutQuint));
}

void VaultModal::FlyReward(wire::GameCurrencyType type, Object& from, Object& to,
                           std::function<void()> done) {
  CurrencyFlight{.type = type,
                 .from = from,
                 .to = to,
                 .layer = rewardView,
                 .icons = kIcons,
                 .landed =
                     [done = std::move(done)](int left) {
                       // Called with the number of icons still under way, so done runs for the
                       // last one and not for each.
                       if (left == 0) done();
                     }}
      .Start();
}

void VaultModal::CollectReward() {
  if (rewardState_ == RewardState::kDone) return CloseModal();
  // A second tap while the goods are flying ends here, so the coins are not sent off twice.
  if (rewardState_ != RewardState::kReady) return;
  rewardState_ = RewardState::kCoins;
  collectButton->SetActive(false);
  vault->SetTrigger("empty");
  FlyReward(wire::GameCurrencyType::Gold, *coinsCard, *goldContainer, [this] {
    coins_done->SetActive(true);
    rewardState_ = RewardState::kChest;
    After(0.5f, [this] { OpenChest(); });  // also when the vault was left: it is paid for
  });
}

void VaultModal::OpenChest() {
  // With no chest to open no event would come, so the chain is carried on directly. The state is
  // already kChest, which ChestOpenDone asks for.
  if (chestRewardData_.empty()) return ChestOpenDone();
  OpenFilledChest(wire::ChestType::VaultChest, chestRewardData_);
}

void VaultModal::ChestOpenDone() {
  // Lets the event through only while the vault waits for its own chest; moving to kGems at once
  // makes a repeated event harmless.
  if (rewardState_ != RewardState::kChest) return;
  rewardState_ = RewardState::kGems;
  chest_done->SetActive(true);
  FlyReward(wire::GameCurrencyType::Gem, *gemsCard, *gemContainer, [this] {
    gems_done->SetActive(true);
    Later(0.5f, [this] {
      rewardState_ = RewardState::kDone;
      collectText->SetTag("LOBBY");
      collectButton->SetActive(true);
    });
  });
}

void VaultModal::OnBackBtn(const EventData*) {
  if (!The<ModalManager>().IsTopModal(*this)) return;
  // While the collect button is there, back does the same as tapping it. During a flight the
  // button is hidden and back closes the dialog.
  if (collectButton->IsActive()) return CollectReward();
  CloseModal(false);
}

// --- In the lobby ---

void VaultLobbyTile::OnCreated() {
  ListenWhileShown("vault-reward", this, &VaultLobbyTile::OnReward);
  ListenWhileShown("vault-anim-update", this, &VaultLobbyTile::StopCalling);
}

void VaultLobbyTile::Initialize(bool isLocked) {
  isLocked_ = isLocked;
  UserData& user = CurrentUser();
  info->Owner().SetActive(isLocked);
  info->SetTag("UNLOCK_LEVEL", {{"LVL", UnlockLevel()}});
  timer->SetActive(false);
  fillContainer->SetActive(false);
  const wire::Vault* vault = isLocked ? nullptr : CurrentVault();
  if (!vault || vault->capacity <= 0) return;
  // Writes the capped amount back to the user. The fill then stays at 1 or below, and the
  // comparison with the capacity further down can be an equality.
  user.vaultCoins = std::min(user.vaultCoins, vault->capacity);
  fill->SetFillAmount(float(user.vaultCoins) / float(vault->capacity));
  // Initialize may run again while the picture swings; stopping first keeps two swings from
  // running at once.
  StopCalling();
  if (user.vaultCoins == vault->capacity) {
    fullText->SetTag("FULL");
    return user.vaultAnimShown ? void() : Call();
  }
  fullText->SetText(NumberFormatter::ToSimpleK(user.vaultCoins));
}

// Until the full vault has been looked at.
void VaultLobbyTile::Call() {
  Sequence call;
  call.Append(PunchRotation(*vaultPicture, 6, 1, 6)).Wait(2);
  call.SetLoops(-1);
  // Endless, so the handle has to be kept for StopCalling to end it.
  call_ = call;
}

void VaultLobbyTile::StopCalling() {
  call_.Kill();
  // A swing killed halfway would leave the picture tilted.
  vaultPicture->SetRotation(0);
}

void VaultLobbyTile::OnUpdate() {
  // Nobody is there after a logout, until the login is shown.
  if (isLocked_ || !The<UserManager>().GetUser()) return;
  const UserData& user = CurrentUser();
  bool isOpen = user.vaultTimeLeft > 0 && user.vaultLevel != 0;
  fillContainer->SetActive(isOpen);
  timer->SetActive(!isOpen && user.vaultNextAvailable > 0);
  if (timer->IsActive()) {
    timerText->SetText(YRTime::FormatTime(int32_t(user.vaultNextAvailable), 2, true));
  }
}

void VaultLobbyTile::OpenVault() {
  Click();
  if (!isLocked_) return modals::OpenVault();
  auto& texts = The<LocaleManager>();
  FloatMessage(texts.GetLocaleReplace("REACH_TO_UNLOCK", "LVL", UnlockLevel(), "X",
                                      texts.GetLocaleString("PIGGY_BANK")));
}

}  // namespace game
