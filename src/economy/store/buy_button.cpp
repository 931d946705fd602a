/*
 * Carries a press through to a purchase and keeps the buttons for the same package at rest
 * meanwhile. Money goes from BuyClicked through Buy to the PurchaseManager; gems go from
 * NonCurrencyBuy, with a question first if there is a cost, to RequestBoosters and the server.
 * Both roads raise "shop-buy-clicked", which makes the shown buttons of that package busy, and a
 * success, a failure or a timer frees them again.
 */
#include "economy/store/buy_button.h"

#include "account/config_manager.h"
#include "account/user_data.h"
#include "economy/purchase_manager.h"
#include "engine/button.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "engine/phone.h"
#include "engine/phone/social_network.h"
#include "foundation/audio_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "net/modals.h"
#include "net/network.h"
#include "wire/economy/purchase.h"
#include "wire/economy/vault_config.h"

namespace game {
namespace {

const Components<BuyButton> components;

// Must stay in step with the section numbers of StoreItem::OpenSection, which receives it through
// "open-shop-type".
constexpr int kGemSection = 1;
constexpr float kBusySeconds = 2;

}  // namespace

void BuyButton::OnCreated() {
  ListenWhileShown("shop-buy-clicked", this, &BuyButton::OnBuying);
  ListenWhileShown("non-curr-buy-success", this, &BuyButton::OnSettled);
  ListenWhileShown("non-curr-buy-fail", this, &BuyButton::OnSettled);
  auto& purchases = The<PurchaseManager>();
  auto settled = [this](const std::string& package) { OnSettled(package); };
  purchases.PurchaseFailed.Listen(*this, settled);
  purchases.PurchaseCompleted.Listen(*this, settled);
  UpdateButtons();
}

void BuyButton::SetPackageId(const std::string& id) {
  // A busy state belonged to the package before, so the new one starts without it.
  packageId = id;
  SetBusy(false);
}

// --- Whether it can be pressed ---

void BuyButton::Toggle(bool enable) {
  isEnabled_ = enable;
  UpdateButtons();
}

void BuyButton::OnBuying(const std::string& package) {
  // Both places that raise this event here lower the id first, so just the button's own id needs
  // lowering: "Pack_A" travels as "pack_a".
  if (package == characters::Lower(packageId)) SetBusy(true);
}

void BuyButton::OnSettled(const std::string& package) {
  if (characters::Lower(package) == characters::Lower(packageId)) SetBusy(false);
}

void BuyButton::SetBusy(bool isBusy) {
  // The old timer has to go first. If the same package were bought on another screen 1.5 seconds
  // into the wait, that timer would free the button at 2 seconds instead of 3.5.
  CancelAfter(patience_);
  if (isBusy) patience_ = After(kBusySeconds, [this] { SetBusy(false); });
  isBusy_ = isBusy;
  UpdateButtons();
}

void BuyButton::UpdateButtons() {
  spinner->SetActive(isBusy_);
  for (size_t i = 0; i < Owner().ChildCount(); ++i) {
    if (auto* button = Owner().Child(i).Get<Button>()) {
      // The two flags are kept apart so that the end of a purchase does not wake a button that
      // Toggle has switched off.
      button->SetInteractable(isEnabled_ && !isBusy_);
    }
  }
}

// --- With money ---

bool BuyButton::HasClub() {
  const auto& club = CurrentUser().clubData;
  // Club data with an empty code counts as having no club.
  if (club && !club->clubCode.empty()) return true;
  FloatMessage("CLUB_OFFER_NOT_PART_OF_ANY_CLUB");
  return false;
}

void BuyButton::BuyClicked() {
  auto type = ItemType(itemType);
  if (type == ItemType::SALE_PACK && modals::CanShowNetworkError(true)) return;
  Click();
  if (type == ItemType::CLUB_OFFER_PACK && !HasClub()) return;
  Buy(packageId);
}

void BuyButton::Buy(const std::string& package) {
  if (!The<PurchaseManager>().IsInitialized()) {
    return FloatMessage("STORE_NOT_AVAILABLE");
  }
  SocialNetwork& network = *ThePhone().social;
  if (network.IsInitialized()) network.LogEvent("buy_Btn_" + package);
  std::string id = characters::Lower(package);
  // The events come before the call to the store. Raised after it, they could make the button busy
  // again when the result had already arrived. The store gets the package as it was spelled, not
  // the lowered id.
  Raise("buy-clicked", id);
  Raise("shop-buy-clicked", id);
  The<PurchaseManager>().BuyProductID(package);
}

// --- With gems ---

void BuyButton::NonCurrencyBuy() {
  Click();
  // Empty entries are passed over and the first match decides, as each branch below returns. A
  // package that is not in the list ends here with nothing bought.
  for (const auto& option : The<ConfigManager>().GetTokenBoostStoreConfig().elements) {
    if (!option || option->packageID != packageId) continue;
    if (option->gemCost <= 0) return RequestBoosters(packageId);
    // Having exactly the cost is enough: 50 gems buy a package for 50.
    if (CurrentUser().gems >= option->gemCost) {
      return AskForGems(option->killBoosterCount, option->gemCost);
    }
    return The<ModalManager>().OpenCommonModal({.greenBtnAction =
                                                    [](Button* button) {
                                                      Raise("open-shop-type", kGemSection);
                                                      CloseMessage(button);
                                                    },
                                                .redBtnAction = CloseMessage,
                                                .redBtnName = "CANCEL",
                                                .greenBtnName = "BUY",
                                                .message = "NOT_ENOUGH_GEMS"});
  }
}

void BuyButton::AskForGems(int boosters, int gemCost) {
  // The cards may be made anew meanwhile.
  auto confirm = [package = packageId](Button* button) {
    // Returning before CloseMessage leaves the question open, so the player can confirm again once
    // connected.
    if (!Network::IsConnected()) return FloatMessage("NO_INTERNET");
    RequestBoosters(package);
    CloseMessage(button);
  };
  The<ModalManager>().OpenCommonModal(
      {.greenBtnAction = confirm,
       .redBtnAction = CloseMessage,
       .redBtnName = "CANCEL",
       .greenBtnName = "OKAY",
       .heading = "BUY_TOKEN_BOOST",
       .message = The<LocaleManager>().GetLocaleReplace("CONFIRM_BOOST_BUY", "BOOST_COUNT",
                                                        std::to_string(boosters), "GEM_COUNT",
                                                        std::to_string(gemCost))});
}

void BuyButton::RequestBoosters(const std::string& package) {
  Raise("shop-buy-clicked", characters::Lower(package));
  Network::Send("us", "IGP", wire::InGamePurchase{.pkgID = package});
}

}  // namespace game
