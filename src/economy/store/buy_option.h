#pragma once

#include <string>
#include <vector>

#include "economy/store/buy_button.h"
#include "economy/store_type.h"
#include "engine/image.h"
#include "wire/economy/stores.h"

namespace game {

// One card of the store: what a package gives, its picture, and the button that buys it.
class BuyOption : public Component {
 public:
  void Initialize(StoreType storeType, const wire::StoreOption& option);
  // The price of boosters is in gems; 0 is free.
  void ShowGemCost(int gemCost);
  void ShowAsBest(bool best);

  Ref<BuyButton> buyBtn;

 private:
  void ShowBigBetPrice(const wire::StoreOption& option, const std::string& price);

  Ref<Label> giveaway;
  Ref<Image> itemIcon, card;
  Ref<Object> money, gems, free, glow;
  Ref<Label> nonCurrencyCost;
  Ref<Object> slash, label;
  Ref<Label> oldCost, labelText;

 public:
  static constexpr auto scene =
      Scene(Needs<&BuyOption::buyBtn>, Needs<&BuyOption::giveaway>, Needs<&BuyOption::itemIcon>,
            Needs<&BuyOption::card>, Needs<&BuyOption::money>, Needs<&BuyOption::gems>,
            Needs<&BuyOption::free>, Needs<&BuyOption::glow>, Needs<&BuyOption::nonCurrencyCost>,
            Needs<&BuyOption::slash>, Needs<&BuyOption::label>, Needs<&BuyOption::oldCost>,
            Needs<&BuyOption::labelText>);
};

// The cards of a screen that sells.
class StoreShelf : public Component {
 public:
  void Clear();
  // The cards of one group alone.
  void Clear(Object& group);
  // A new card in the group; the shelf's template makes it.
  BuyOption& Add(Object& group, StoreType storeType, const wire::StoreOption& option);
  // After a purchase, while the screen is shown.
  std::function<void()> onBought;

  void OnCreated() override;

 private:
  Template cardPrefab;
  std::vector<Ref<BuyOption>> cards_;

 public:
  static constexpr auto scene = Scene(Needs<&StoreShelf::cardPrefab>);
};

}  // namespace game
