/*
 * Runs the offer modals from price to delivery. Each Initialize picks a store product and hands it
 * to Present, which resets the modal and either shows price and countdown or, for a paid purchase,
 * starts the delivery after a short wait. A reward event leads to the same OnPurchaseSuccess,
 * which runs GiveAll once: the two currencies fly, GiveRest hands over the dice or chest, and the
 * modal closes. isSold_ and delivery_ hold this state, so Present must come before any delivery.
 */
#include "economy/offers/offer_modal.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/chests/filled_chest.h"
#include "economy/chests/reward_card.h"
#include "economy/store/store_prices.h"
#include "engine/component_type.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/widgets/currency_flight.h"
#include "foundation/yr_time.h"
#include "wire/economy/purchase.h"

namespace game {
namespace {

const Components<SaleModal, RamadanSaleModal, NewbieOfferModal> components;

constexpr float kPendingSeconds = 1;

const wire::StoreOption* ProductAt(const char* catalogue, size_t index) {
  const auto& options = The<ConfigManager>().GetStoreConfig(catalogue).options;
  // A negative pack index, cast to size_t by the caller, becomes huge and also ends up as null, on
  // which Present closes the modal.
  return index < options.size() ? &options[index] : nullptr;
}

}  // namespace

// --- All offers ---

void OfferModal::OnCreated() {
  ListenWhileShown("local-prize-fetched", this, &OfferModal::OnPricesFetched);
  heroPlace_ = hero->Owner().LocalPosition();
}

void OfferModal::OnPricesFetched() {
  // Prices can arrive late and then the modal is set up again, but not after the sale, when that
  // would break off the delivery.
  if (!isSold_) BeginAnew();
}

void OfferModal::Present(int coinCount, int gemCount, const wire::StoreOption* product,
                         bool pendingPurchase) {
  // A setup can repeat on an open modal. A delivery still waiting from the last one must not go on
  // beside the new one.
  StopRoutine(delivery_);
  isSold_ = false;
  KillTweens(hero->Owner());
  // GiveRest moves and shrinks the hero, so place and scale are restored before it is shown again.
  hero->Owner().SetLocalPosition(heroPlace_);
  hero->Owner().SetScale(1);
  if (!product) return CloseModal();
  coins->SetText(NumberFormatter::ToSimpleK(coinCount));
  gems->SetText(NumberFormatter::ToSimpleK(gemCount));
  buyBtn->SetPackageId(product->pkgId);
  buyBtn->SetCost(prices::TextOf(*product));
  buyBtn->Toggle(true);
  // What is paid has neither a price nor an end.
  buyBtn->Owner().SetActive(!pendingPurchase);
  endsIn->SetActive(!pendingPurchase);
  if (pendingPurchase) delivery_ = Run(ShowPaid());
}

void OfferModal::OnUpdate() {
  // The countdown label is also the switch: once it is hidden, for a paid or sold offer, the offer
  // can no longer expire.
  if (!endsIn->IsActive()) return;
  auto left = TimeLeft();
  if (!left || *left < 0) {
    // Hidden first, so that OnExpired runs once and not on every update.
    endsIn->SetActive(false);
    return OnExpired();
  }
  timeLeft->SetText(Localized("ENDS_IN") + " " + YRTime::FormatTime(int32_t(*left), 2, false));
}

// It was paid for before it opened.
Routine OfferModal::ShowPaid() {
  co_await Seconds(kPendingSeconds);
  OnPurchaseSuccess();
}

void OfferModal::OnPurchaseSuccess() {
  // The wait in ShowPaid and a reward event can both lead here; only the first one delivers.
  if (std::exchange(isSold_, true)) return;
  buyBtn->Owner().SetActive(false);
  endsIn->SetActive(false);
  delivery_ = Run(GiveAll());
}

Routine OfferModal::GiveAll() {
  using enum wire::GameCurrencyType;
  // With coins first: gold at 0.5 s, gems at 2, the rest at 4. Otherwise gems at 0, gold at 1.5,
  // the rest at 3.5. The last wait takes the pause off again, so both close at 5.5 s.
  float pause = coinsFirst ? 0.5f : 0;
  co_await Seconds(pause);
  ShowRewardAnim(coinsFirst ? Gold : Gem);
  co_await Seconds(1.5f);
  ShowRewardAnim(coinsFirst ? Gem : Gold);
  co_await Seconds(2);
  GiveRest();
  co_await Seconds(2 - pause);
  CloseModal();
}

void OfferModal::ShowRewardAnim(wire::GameCurrencyType type) {
  bool isCoins = type == wire::GameCurrencyType::Gold;
  CurrencyFlight{.type = type,
                 .from = isCoins ? coinAnimStart : gemAnimStart,
                 .to = isCoins ? goldHUDPos : gemHUDPos,
                 .layer = Panel()}
      .Start();
}

void OfferModal::GiveRest() {
  constexpr float kDepth = 700, kSeconds = 0.9f;
  Object& dice = hero->Owner();
  Sequence flight;
  // Falls from the resting place for 0.9 s while shrinking to 0.4, then vanishes in 0.3 s. These
  // 1.2 s fit into the last wait of GiveAll, which is 1.5 s at least.
  flight.Append(MoveLocalY(dice, heroPlace_.y - kDepth, kSeconds).SetEase(Ease::kInBack));
  flight.Join(ScaleTo(dice, 0.4f, kSeconds).SetEase(Ease::kInCubic));
  flight.Append(ScaleTo(dice, 0, 0.3f).SetEase(Ease::kInBack));
  Raise("dice-notif-update");
}

// --- Sales ---

void SaleModal::OnCreated() {
  OfferModal::OnCreated();
  ListenWhileShown("sale-reward", this, &SaleModal::OnPurchaseSuccess);
}

void SaleModal::Initialize(const wire::Sale& sale, bool pendingPurchase) {
  const char* catalogue =
      wire::SaleType(saleType) == wire::SaleType::XmasSale ? "xmas_store" : "new_year_store";
  Present(sale.coins, sale.gems, ProductAt(catalogue, size_t(sale.packIndex)), pendingPurchase);
}

std::optional<int64_t> SaleModal::TimeLeft() const {
  const wire::Sale* sale = CurrentUser().GetSale(wire::SaleType(saleType));
  if (!sale) return {};
  return sale->duration - YRTime::UnixTimeNow();
}

void RamadanSaleModal::OnCreated() {
  OfferModal::OnCreated();
  ListenWhileShown("ramadan-sale-reward", this, &RamadanSaleModal::OnPurchaseSuccess);
}

void RamadanSaleModal::Initialize(int coins, int gems, const std::string&, bool pendingPurchase) {
  // Only the first product of this catalogue is ever offered.
  Present(coins, gems, ProductAt("ramadan_store", 0), pendingPurchase);
}

std::optional<int64_t> RamadanSaleModal::TimeLeft() const {
  if (!CurrentUser().ramadanSaleOffer) return {};
  return CurrentUser().ramadanSaleEnd - YRTime::UnixTimeNow();
}

// --- The first days ---

void NewbieOfferModal::OnCreated() {
  OfferModal::OnCreated();
  ListenWhileShown("newbie-offer-reward", this, &NewbieOfferModal::OnReward);
}

void NewbieOfferModal::Initialize(int coins, int gems, int chestType, const std::string& diceId,
                                  const std::string& packageId, bool pendingPurchase) {
  // 0 stands for dice and 1 to 3 for a chest; other values are pulled to the nearest end. Type 2
  // gives chest_7 here and chest_7_open for the hero.
  chestType_ = std::clamp(chestType, 0, 3);
  dice->SetActive(chestType_ == 0);
  chest->SetActive(chestType_ != 0);
  std::string picture = "Sprites/chests/chest_" + std::to_string(5 + chestType_);
  if (chestType_ == 0) {
    picture = "Sprites/NewDices/dice10_face";
    Sprite face = DiceFace(diceId);
    // Without a face for this dice both images get the default picture.
    for (auto& image : {chestIcon, hero}) face ? image->SetSprite(face) : image->SetSprite(picture);
  } else {
    chestIcon->SetSprite(picture);
    hero->SetSprite(picture + "_open");
  }
  const auto& options = The<ConfigManager>().GetStoreConfig("newbie_store").options;
  auto product = std::ranges::find(options, packageId, &wire::StoreOption::pkgId);
  // A product that the catalogue lacks costs what the first one does.
  wire::StoreOption offered;
  if (!options.empty()) offered = product == options.end() ? options.front() : *product;
  // The requested package stays the one to buy, even when its price was taken from the first
  // option.
  if (!packageId.empty()) offered.pkgId = packageId;
  // Without a price of the phone's store this offer says "USD 0.99".
  std::swap(offered.cost, offered.currency);
  // The id is empty only if neither the caller nor the catalogue gave one; then the modal closes.
  // Present reads the product during the call and keeps no pointer to this local.
  Present(coins, gems, offered.pkgId.empty() ? nullptr : &offered, pendingPurchase);
}

std::optional<int64_t> NewbieOfferModal::TimeLeft() const {
  const UserData& user = CurrentUser();
  if (!user.newbieOffer) return {};
  return int64_t(YRTime::SecondsUntil(user.newBieOfferExpiryTime));
}

void NewbieOfferModal::OnReward(const EventDataNewbieRewardAck& reward) {
  if (reward.newbiePurchaseReward) {
    // Stored before the delivery starts, because GiveRest opens the chest from this list and does
    // nothing if it is empty.
    chestRewardData_ = Filled(reward.newbiePurchaseReward->chestRewardData);
  }
  OnPurchaseSuccess();
}

// Whoever closes it early still sees what was in the chest.
void NewbieOfferModal::Hide() {
  // A list that isn't empty means the chest hasn't been opened yet. After a full delivery it is
  // empty, so closing doesn't open it twice.
  if (!chestRewardData_.empty()) GiveRest();
  OfferModal::Hide();
}

void NewbieOfferModal::GiveRest() {
  if (chestType_ == 0) return OfferModal::GiveRest();
  if (chestRewardData_.empty()) return;
  int first = int(wire::ChestType::NewbieRedChest);
  // Type 1 is NewbieRedChest itself and type 3 lies two values after it, so these chest types must
  // stay consecutive. The exchange empties the list as it hands it over.
  OpenFilledChest(wire::ChestType(first + chestType_ - 1), std::exchange(chestRewardData_, {}));
}

}  // namespace game
