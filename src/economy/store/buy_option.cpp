/*
 * Fills the store's cards and looks after their lifetime. StoreShelf::Add makes a card from the
 * template, remembers it and runs Initialize, which resets the card and sets picture, text and
 * price; the card is returned so that the caller can add a gem cost or mark it as best. Clearing
 * the shelf, whole or by group, destroys the cards again.
 */
#include "economy/store/buy_option.h"

#include <algorithm>
#include <charconv>

#include "account/config_manager.h"
#include "economy/purchase_manager.h"
#include "economy/store/store_prices.h"
#include "engine/component_type.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"

namespace game {
namespace {

const Components<BuyOption, StoreShelf> components;

// The pictures grow with the pack.
std::string PictureOf(StoreType type, int seq) {
  struct {
    const char* name;
    int count;
  } list = type == StoreType::Gem            ? decltype(list){"look/gems_", 6}
           : type == StoreType::Boost        ? decltype(list){"look/xp_", 3}
           : type == StoreType::ChestBooster ? decltype(list){"look/token_", 3}
                                             : decltype(list){"look/coins_", 6};
  // These two have one picture whatever the seq. The types not named in the list above use the
  // coins.
  if (type == StoreType::Card) return "Sprites/currency/card";
  if (type == StoreType::Chest) return "Sprites/chests/chest_8";
  // The clamp keeps the name within the pictures listed: for gems a seq of 9 gives gems_6 and 0
  // gives gems_1.
  return "Sprites/" + std::string(list.name) + std::to_string(std::clamp(seq, 1, list.count));
}

double LocalPrice(const wire::Text& package) {
  std::string text = YRPlayerPrefs::GetString(Prefs::StoreDecimalPrice + package);
  double price = 0;
  // Reads the number at the start of the text, with a point as decimal mark in any locale. If
  // there is none, price stays 0.
  std::from_chars(text.data(), text.data() + text.size(), price);
  return price;
}

}  // namespace

void BuyOption::Initialize(StoreType storeType, const wire::StoreOption& option) {
  buyBtn->SetPackageId(option.pkgId);
  // These four start hidden, since ShowBigBetPrice may return early and ShowGemCost is not called
  // for cards priced in money.
  slash->SetActive(false);
  label->SetActive(false);
  free->SetActive(false);
  glow->SetActive(false);
  bool isGemPrice = storeType == StoreType::ChestBooster;
  money->SetActive(!isGemPrice);
  gems->SetActive(isGemPrice);
  itemIcon->SetSprite(PictureOf(storeType, option.seq));
  if (storeType == StoreType::Boost) {
    giveaway->SetTag(option.locKey);
  } else {
    // The count is compared as text: "1" takes the singular tag, while "3" takes KILL_BOOST with
    // VAL set to 3.
    const char* tag = !isGemPrice              ? "PACK"
                      : option.giveaway == "1" ? "KILL_BOOST_ONE"
                                               : "KILL_BOOST";
    giveaway->SetTag(tag, {{"VAL", option.giveaway}});
  }
  std::string price = prices::TextOf(option);
  buyBtn->SetCost(price);
  if (storeType == StoreType::BigBet) ShowBigBetPrice(option, price);
}

void BuyOption::ShowBigBetPrice(const wire::StoreOption& option, const std::string& price) {
  // The last pack of the gold store is the yardstick. Without it, or without a price text for this
  // option, the card shows its plain price.
  const auto& packs = The<ConfigManager>().GetStoreConfig("gold_store").options;
  if (packs.empty() || price.empty()) return;
  auto comparison = prices::Compare(option, packs.back(), LocalPrice(packs.back().pkgId),
                                    YRPlayerPrefs::GetString(Prefs::StoreSymbol));
  // What costs no less than the coins of the store is no deal.
  if (!comparison || comparison->multiplier < 2) return;
  slash->SetActive(true);
  label->SetActive(true);
  oldCost->SetText(comparison->oldPrice);
  labelText->SetTag("VALUE_MULTIPLIER", {{"VAL", std::to_string(comparison->multiplier)}});
}

void BuyOption::ShowGemCost(int gemCost) {
  // Call after Initialize, which shows the gems and hides the free sign; a cost of 0 turns that
  // round here.
  bool isFree = gemCost < 1;
  free->SetActive(isFree);
  glow->SetActive(isFree);
  gems->SetActive(!isFree);
  nonCurrencyCost->SetText(std::to_string(gemCost));
}

void BuyOption::ShowAsBest(bool best) {
  card->SetSprite(best ? "Sprites/look/card_gold" : "Sprites/ui/card");
}

// --- The shelf ---

void StoreShelf::OnCreated() {
  The<PurchaseManager>().PurchaseCompleted.Listen(*this, [this](const std::string&) {
    // The signal may come while the screen is not running, and onBought may never have been set;
    // both are tested before the call.
    if (IsRunning() && onBought) onBought();
  });
}

void StoreShelf::Clear() {
  for (auto& card : cards_) {
    if (card) card->Owner().Destroy();
  }
  cards_.clear();
}

void StoreShelf::Clear(Object& group) {
  std::erase_if(cards_, [&](const Ref<BuyOption>& card) {
    bool isOld = card && card->Owner().Parent() == &group;
    // Destroyed while the entry still refers to the card; returning true then drops the entry.
    // Cards of other groups stay.
    if (isOld) card->Owner().Destroy();
    return isOld;
  });
}

BuyOption& StoreShelf::Add(Object& group, StoreType storeType, const wire::StoreOption& option) {
  // The group becomes the card's parent, which is what Clear(group) compares.
  BuyOption& card = *Instantiate(cardPrefab, &group).Get<BuyOption>();
  cards_.push_back(card);
  card.Initialize(storeType, option);
  return card;
}

}  // namespace game
