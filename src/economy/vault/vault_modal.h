/*
 * Declares the vault dialog, its tile in the lobby and the two calculations behind their texts.
 * The dialog alternates between a view for buying and one for the reward, and walks through
 * RewardState as the goods are handed out. The tile redraws itself when a reward arrives and stops
 * its swing when the dialog has been shown.
 */
#pragma once

#include <string>

#include "economy/store/buy_option.h"
#include "engine/animator.h"
#include "foundation/base_modal.h"
#include "foundation/event_payloads.h"
#include "lobby/lobby_tile.h"
#include "wire/common.h"

namespace game {

// What the vault says of itself.
enum class VaultState { kLocked, kClosed, kEmpty, kHalf, kFull };
VaultState StateOf(int xp, int minXp, int level, int coins, int capacity);
// How much more than its price it holds; 0 when it is not more.
int VaultDiscount(int coins, int gain);

// The vault: won games fill it with coins, and money opens it. Then coins, a chest and gems come
// out, one after the other.
class VaultModal : public BaseModal {
 public:
  // Starts again at the buying view with the reward state reset, so a dialog that was left halfway
  // through a reward does not resume it.
  void Initialize();
  // Starts the handing out in kReady, closes the dialog in kDone and does nothing in between.
  void CollectReward();
  void OpenInfoPopup();
  void ShowFloatMessage();

  void OnCreated() override;
  void OnUpdate() override;
  void OnBackBtn(const EventData* data) override;

 private:
  // Passed from left to right: the tap on collect leads to kCoins, their landing to kChest, the
  // end of the chest to kGems, and kDone follows half a second after the gems. A new reward goes
  // back to kReady.
  enum class RewardState { kReady, kCoins, kChest, kGems, kDone };

  // Runs at Initialize and again at each "user-get" while shown, so it has to set every part both
  // ways and not just switch things on.
  void ShowContents();
  // The service may have another vault than the game.
  void LoadVault();
  void OnRewardsReceived(const EventDataVaultRewardAck& reward);
  void OpenReward();
  // Reached through the event, or straight from OpenChest when the chest is empty.
  void ChestOpenDone();
  void FlyReward(wire::GameCurrencyType type, Object& from, Object& to, std::function<void()> done);
  void OpenChest();

  Ref<Object> buyView, rewardView;
  Ref<Label> vaultCoinsText, vaultGemsText, timerText, discountPercent, vaultInfo;
  Ref<Object> discountObject, coinsAnim, floatBtn, lockIcon;
  Ref<BuyButton> buyButton;
  Ref<Label> wonCoins, wonGems, collectText;
  // LoadVault may replace the object and this reference with it, so read it afresh and don't keep
  // a copy across calls.
  Ref<Animator> vault;  // knows "open" and "empty"
  Ref<Object> rewardObject, coinsCard, gemsCard, coins_done, gems_done, chest_done;
  Ref<Object> goldContainer, gemContainer, collectButton;

  RewardState rewardState_ = RewardState::kReady;
  wire::List<wire::ChestRewardData> chestRewardData_;

 public:
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&VaultModal::buyView>, Needs<&VaultModal::rewardView>,
      Needs<&VaultModal::vaultCoinsText>, Needs<&VaultModal::vaultGemsText>,
      Needs<&VaultModal::timerText>, Needs<&VaultModal::discountPercent>,
      Needs<&VaultModal::vaultInfo>, Needs<&VaultModal::discountObject>,
      Needs<&VaultModal::coinsAnim>, Needs<&VaultModal::floatBtn>, Needs<&VaultModal::lockIcon>,
      Needs<&VaultModal::buyButton>, Needs<&VaultModal::wonCoins>, Needs<&VaultModal::wonGems>,
      Needs<&VaultModal::collectText>, Needs<&VaultModal::vault>, Needs<&VaultModal::rewardObject>,
      Needs<&VaultModal::coinsCard>, Needs<&VaultModal::gemsCard>, Needs<&VaultModal::coins_done>,
      Needs<&VaultModal::gems_done>, Needs<&VaultModal::chest_done>,
      Needs<&VaultModal::goldContainer>, Needs<&VaultModal::gemContainer>,
      Needs<&VaultModal::collectButton>, Tap<&VaultModal::CollectReward>,
      Tap<&VaultModal::OpenInfoPopup>, Tap<&VaultModal::ShowFloatMessage>);
};

// The vault in the lobby's carousel.
class VaultLobbyTile : public LobbyTile {
 public:
  void Initialize(bool isLocked) override;
  void OpenVault();

  void OnCreated() override;
  void OnUpdate() override;

 private:
  // A reward can only come from a vault that is unlocked, so the tile is filled again as such.
  void OnReward() { Initialize(false); }

  void Call();
  void StopCalling();

  Ref<Object> timer, fillContainer, vaultPicture;
  Ref<Label> timerText, info, fullText;
  Ref<Image> fill;
  bool isLocked_ = false;
  // The endless swing while the vault is full; killed before a new one is started.
  Tween call_;

 public:
  static constexpr auto scene =
      Scene(Needs<&VaultLobbyTile::timer>, Needs<&VaultLobbyTile::vaultPicture>,
            Needs<&VaultLobbyTile::fillContainer>, Needs<&VaultLobbyTile::timerText>,
            Needs<&VaultLobbyTile::info>, Needs<&VaultLobbyTile::fullText>,
            Needs<&VaultLobbyTile::fill>, Tap<&VaultLobbyTile::OpenVault>);
};

}  // namespace game
