/*
 * Books what was bought and tells the player, the store and the tracking services. OnPurchase
 * turns repeats away, looks for a single item with TakeItem, then for a bundle with TakeBundle,
 * and calls Settle last, so the store forgets a purchase only after its goods are dealt with.
 * Coins and gems bought singly wait in a Delivery until the player accepts them, while bundles add
 * theirs at once. Reward screens that aren't open yet are queued for the lobby. Goods paid with
 * gems take the shorter way through OnBoughtWithGems.
 */
#include <algorithm>
#include <optional>

#include "account/answer_dispatch.h"
#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/hidden_offers.h"
#include "economy/modals.h"
#include "economy/moments.h"
#include "economy/package_price.h"
#include "economy/purchase_manager.h"
#include "engine/phone.h"
#include "engine/phone/attribution.h"
#include "engine/phone/social_network.h"
#include "engine/settings.h"
#include "foundation/common_modal_params.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "lobby/popups.h"
#include "lobby/table_manager.h"
#include "wire/economy/purchase.h"
#include "wire/economy/vault_config.h"

// The server has delivered what the player bought.
namespace game {
namespace {

using wire::GameCurrencyType;

// What the success screen tells about a purchase.
struct Item {
  std::string text;
  GameCurrencyType currency = GameCurrencyType::None;
  // Seconds for a boost, a plain count for the rest.
  int64_t amount = 0;
};

// --- Single goods ---

Item Amount(int64_t amount, std::string_view tag, GameCurrencyType currency) {
  // Only the text is shortened; the amount stays exact for the screen.
  return {Localized(tag, "VAL", NumberFormatter::ToSimpleK(static_cast<double>(amount))), currency,
          amount};
}

Item StartBooster(UserData& player, const wire::CompletePurchaseAck& ack) {
  // The length in the text is what the store configuration lists for the package. The time that
  // really runs comes from the answer, so the two need not be equal.
  int64_t seconds = The<ConfigManager>().GetStoreGrant("boost_store", ack.pkgId);
  player.xpMul = ack.xpMul;
  player.xpBoostTime = ack.xpMulExp;
  Raise("booster-update");
  return {std::to_string(ack.xpMul) + "x " + Localized("XP_BOOSTER_FOR") +
              YRTime::FormatTime(static_cast<int32_t>(seconds), 1, false),
          GameCurrencyType::Boost, seconds};
}

// The first of the amounts says what was bought. Coins and gems wait until the player accepts them.
std::optional<Item> TakeItem(UserData& player, const wire::CompletePurchaseAck& ack) {
  // The order of these checks decides the text: without a bundle, 500 coins and 10 gems are
  // announced as gold, yet ShowItem puts both amounts into the delivery. Nothing is added to the
  // balance here.
  if (ack.coins >= 1) return Amount(ack.coins, "GOLD_VAL", GameCurrencyType::Gold);
  if (ack.gems >= 1) return Amount(ack.gems, "GEMS_VAL", GameCurrencyType::Gem);
  if (ack.xpMul >= 1) return StartBooster(player, ack);
  if (ack.clubOfferGems >= 1) {
    // The offer is bought, so its screen has to make way for the success screen.
    The<ModalManager>().CloseModalByName("ClubOfferInfoModal");
    return Amount(ack.clubOfferGems, "GEMS_VAL", GameCurrencyType::Gem);
  }
  if (ack.magicChest >= 1) {
    player.magicChestCount += ack.magicChest;
    return Item{std::to_string(ack.magicChest) + " " + Localized("MAGIC_CHEST"),
                GameCurrencyType::Chest, ack.magicChest};
  }
  if (ack.cardBonus >= 1) {
    player.cardsCount += ack.cardBonus;
    return Item{std::to_string(ack.cardBonus) + " " + Localized("MAGIC_PICK"),
                GameCurrencyType::Card, ack.cardBonus};
  }
  // No single item; OnPurchase then looks for a bundle.
  return {};
}

// --- Bundles of goods. Each tells whether the purchase is settled. ---

void AddSpecialDice(UserData& player, const wire::Text& dice) {
  // A sale may come without a dice, which is an empty id. The search keeps a dice that the player
  // has already from being listed or announced a second time.
  if (dice.empty() || std::ranges::count(player.specialDices, dice) > 0) return;
  player.specialDices.push_back(dice);
  player.readySpecialDices.push_back(dice);
}

void RaiseVaultReward(const wire::VaultRewardAck& reward) {
  // Holds only a pointer, so the reward must live until Raise is done.
  EventDataVaultRewardAck data;
  data.vaultRewardAck = &reward;
  Raise("vault-reward", data);
  Raise("hud-update");
}

bool Take(UserData& player, const wire::VaultRewardAck& reward) {
  player.gold += reward.vaultCoins;
  player.gems += reward.vaultGems;
  player.UpdateChestRewards(reward.chestRewardData);
  // The vault's coins have just gone to the balance, so it starts again from nothing.
  player.vaultCoins = 0;
  if (The<ModalManager>().IsModalOpenByName("VaultModal")) {
    RaiseVaultReward(reward);
    return true;
  }
  // The reward is captured by value, as the answer may be gone when the lobby gets to it. The
  // vault opens before the event is raised, so that it is there to receive it.
  ShowInLobby(WaitlistType::PurchaseComplete, [reward] {
    modals::OpenVault();
    RaiseVaultReward(reward);
    Raise("vault-timer");
  });
  return true;
}

bool Take(UserData& player, const wire::RamadanSaleRewardAck& reward) {
  player.gold += reward.coins;
  player.gems += reward.gems;
  AddSpecialDice(player, reward.diceId);
  if (The<ModalManager>().IsModalOpenByName("RamadanSaleModal")) {
    Raise("ramadan-sale-reward");
  } else {
    ShowInLobby(WaitlistType::PurchaseComplete, [reward] {
      modals::OpenRamadanSaleModal(static_cast<int>(reward.coins), static_cast<int>(reward.gems),
                                   reward.diceId, true);
    });
  }
  Raise("dice-notif-update");
  Raise("hud-update");
  // Stored before the event below, so that whoever reads the preference on hearing it finds the
  // offer hidden.
  YRPlayerPrefs::SetBool(HiddenOffers::FestivalSale, true);
  Raise("hide-ramadan-sale");
  return true;
}

// Sale types without a screen of their own give null, which has to be checked before the name is
// used.
const char* ModalOf(wire::SaleType type) {
  switch (type) {
    case wire::SaleType::XmasSale:
      return "ChristmasSaleModal";
    case wire::SaleType::NewYearSale:
      return "NewYearSaleModal";
    default:
      return nullptr;
  }
}

bool Take(UserData& player, const wire::SaleRewardAck& reward) {
  player.gold += reward.coins;
  player.gems += reward.gems;
  AddSpecialDice(player, reward.diceId);
  const char* modal = ModalOf(reward.saleType);
  if (!modal) return false;
  if (The<ModalManager>().IsModalOpenByName(modal)) {
    Raise("sale-reward");
  } else {
    // The player's saleOffer is cleared further down, perhaps before the screen opens, so the
    // screen gets a Sale built from the reward.
    wire::Sale sale{.packIndex = reward.packIndex,
                    .coins = static_cast<int32_t>(reward.coins),
                    .gems = static_cast<int32_t>(reward.gems),
                    .diceID = reward.diceId,
                    .saleType = reward.saleType};
    ShowInLobby(WaitlistType::PurchaseComplete, [sale] { modals::OpenSaleModal(sale, true); });
  }
  Raise("dice-notif-update");
  Raise("hud-update");
  player.saleOffer = nullptr;
  Raise("hide-sale");
  return true;
}

void RaiseNewbieReward(const wire::NewbiePurchaseReward& reward) {
  EventDataNewbieRewardAck data;
  data.newbiePurchaseReward = &reward;
  Raise("newbie-offer-reward", data);
}

bool Take(UserData& player, const wire::NewbiePurchaseReward& reward) {
  player.gold += reward.coins;
  player.gems += reward.gems;
  // The store can deliver when the offer is long over.
  const wire::Box<wire::NewbieOffer>& offer = player.newbieOffer;
  // While the offer is known its chest type decides; without it, a filled reward list means a
  // chest. The player gets either the chest's rewards or the dice, not both.
  bool hasChest = offer ? offer->chestType != 0 : !reward.chestRewardData.empty();
  if (hasChest) {
    player.UpdateChestRewards(reward.chestRewardData);
  } else {
    AddSpecialDice(player, reward.diceId);
  }
  if (The<ModalManager>().IsModalOpenByName("NewbieOfferModal")) {
    RaiseNewbieReward(reward);
  } else if (offer) {
    // Here offer is a reference into the player's data, which can change before the lobby opens
    // the screen, so the lambda keeps a copy. Without an offer there is nothing to fill the screen
    // with, and the goods are added without it.
    ShowInLobby(WaitlistType::PurchaseComplete, [reward, offer = *offer] {
      modals::OpenNewbieOfferModal(offer.coins, offer.gems, offer.chestType, offer.diceId,
                                   offer.packageId, true);
      RaiseNewbieReward(reward);
    });
  }
  Raise("hud-update");
  return true;
}

// What the player has of the event; none when they don't take part.
wire::SpecialEventUserData* AddAmmo(UserData& player, const auto& reward) {
  // Null tells both callers to change nothing and return false, which makes OnPurchase stop before
  // Settle.
  wire::Box<wire::SpecialEventUserData>* event = player.specialEventData.Get(reward.eventID);
  if (!event) return nullptr;
  // Make has to come first: the box may still be empty, and the next line reads through it.
  event->Make().primaryAmmo += reward.primaryAmmoGrant;
  (*event)->secondaryAmmo += reward.secondaryAmmoGrant;
  return event->get();
}

bool Take(UserData& player, const wire::SpecialEventRPPurchaseAck& reward) {
  wire::SpecialEventUserData* event = AddAmmo(player, reward);
  if (!event) return false;
  // The pointer leads into the player's own data, so this write is lasting.
  event->rpPurchased = reward.rpPurchased;
  eventPassBought(reward);
  return true;
}

bool Take(UserData& player, const wire::SpecialEventAmmoPurchaseAck& reward) {
  if (!AddAmmo(player, reward)) return false;
  eventAmmoBought(reward);
  return true;
}

bool HasBundle(const wire::CompletePurchaseAck& ack) {
  // Has to name the same boxes as TakeBundle. One missing here would bring up the screen for
  // single goods on top of the bundle's own.
  return ack.vaultRewardAck || ack.ramadanSaleRewardAck || ack.saleRewardAck ||
         ack.newbiePurchaseReward || ack.specialEventRPPurchaseAck ||
         ack.specialEventAmmoPurchaseAck;
}

bool TakeBundle(UserData& player, const wire::CompletePurchaseAck& ack) {
  // Only the first bundle found is taken. With none at all the result is true, so an answer
  // without any known goods is still settled, with an empty Item on the screen.
  if (ack.vaultRewardAck) return Take(player, *ack.vaultRewardAck);
  if (ack.ramadanSaleRewardAck) return Take(player, *ack.ramadanSaleRewardAck);
  if (ack.saleRewardAck) return Take(player, *ack.saleRewardAck);
  if (ack.newbiePurchaseReward) return Take(player, *ack.newbiePurchaseReward);
  if (ack.specialEventRPPurchaseAck) return Take(player, *ack.specialEventRPPurchaseAck);
  if (ack.specialEventAmmoPurchaseAck) return Take(player, *ack.specialEventAmmoPurchaseAck);
  return true;
}

// --- The success screen ---

// Coins and gems that the player has bought and not accepted yet.
struct Delivery {
  // After a new login the balances hold the goods already.
  Ref<UserData> buyer;
  // What is still to be handed over; both amounts are zero once accepted.
  int64_t gold = 0;
  int64_t gems = 0;
  bool fromClubOffer = false;

  // The exchange empties the amounts while handing them over: of 500 gold the first press takes
  // 500 and a second one 0. When the buyer is gone only the events are raised. A club offer raises
  // another event and leads back to the club, if the lobby is in the scene.
  void Accept() {
    if (buyer) {
      // Once, however often the button is pressed.
      buyer->Take(std::exchange(gold, 0), std::exchange(gems, 0));
    }
    if (!fromClubOffer) {
      for (const char* event : {"gold-update", "gems-update", "chest-update"}) Raise(event);
      return;
    }
    Raise("update_ui_values", "1");
    if (auto* lobby = TableManager::InScene()) lobby->OpenClub(false);
  }
};

void ShowItem(UserData& player, const wire::CompletePurchaseAck& ack, const Item& item) {
  // Shared, because the callback is copied into the screens and every copy must empty the same
  // amounts. With separate copies each could pay out again.
  auto delivery = std::make_shared<Delivery>(
      Delivery{player, ack.coins, ack.gems + ack.clubOfferGems, ack.clubOfferGems > 0});
  // Announces the same amounts that Accept hands over later, so the two have to stay in step.
  player.Expect(delivery->gold, delivery->gems);
  auto accept = [delivery](Button*) { delivery->Accept(); };
  // During a game the payment screen opens at once. Elsewhere it waits for the lobby, where a club
  // offer has a screen of its own.
  if (World::Current()->ActiveScene() == "GameScene") {
    modals::OpenPaymentModal(item.text, item.currency, item.amount, accept);
  } else {
    // Everything is captured by value, since this can run after the answer and the item are gone.
    auto open = [=, clubGems = ack.clubOfferGems, package = ack.pkgId] {
      if (clubGems < 1) {
        return modals::OpenPaymentModal(item.text, item.currency, item.amount, accept);
      }
      modals::OpenClubOfferPaymentModal(std::to_string(clubGems), package, accept);
    };
    ShowInLobby(WaitlistType::PurchaseComplete, open, Priority::NORMAL, true);
  }
  std::string package = ack.pkgId;
  // The parameter is unsigned because tolower is undefined for negative values, which a plain char
  // can hold.
  std::ranges::transform(package, package.begin(), [](unsigned char c) { return std::tolower(c); });
  ThePhone().social->LogEvent("purchase_completed_" + package);
}

// --- The answers ---

void ShowFailure(const wire::CompletePurchaseAck& ack) {
  // These two codes pass without a message. Code 1 gets a standard text if the server sent none.
  if (ack.errorCode == 0 || ack.errorCode == 2) return;
  std::string message = ack.errorMessage;
  if (message.empty() && ack.errorCode == 1) message = "PURCH_UNSUCCESSFUL";
  The<ModalManager>().OpenCommonModal({.greenBtnAction = CloseMessage,
                                       .greenBtnName = "OKAY",
                                       .stubborn = true,
                                       .message = message});
}

// The store may forget the purchase, also one that the server has refused.
void Settle(const wire::CompletePurchaseAck& ack, bool isNew) {
  Phone& phone = ThePhone();
  // A repeat gets no price, so neither service counts it twice. CompletePurchase runs with or
  // without a price.
  auto price = isNew ? PackagePrice::Of(ack.pkgId) : std::nullopt;
  if (price) {
    phone.attribution->TrackRevenue(
        settings::Get("attribution_purchase_event"),
        {.amount = static_cast<double>(price->amount),
         .currency = price->currency,
         .transactionId = ack.transactionID,
         .callbackParameters = {{"txn_id", ack.transactionID}, {"user_id", CurrentUser().id}}});
  }
  The<PurchaseManager>().CompletePurchase(ack.pkgId);
  if (price) {
    phone.social->LogEvent(
        "fb_mobile_purchase", price->amount,
        {{"fb_currency", price->currency}, {"fb_content_id", std::string(ack.pkgId)}});
  }
}

void OnPurchase(const wire::CompletePurchaseAck& ack) {
  // A refusal settles nothing: the same purchase may still be delivered.
  constexpr int kRefused = 1;
  bool isNew = ack.errorCode == kRefused || The<PurchaseManager>().IsNewDelivery(ack.transactionID);
  if (!ack.success) {
    ShowFailure(ack);
    return Settle(ack, isNew);
  }
  // Taking a repeat would add its goods a second time.
  if (!isNew) return;
  UserData& player = CurrentUser();
  player.purchasedThisSession = true;
  std::optional<Item> item = TakeItem(player, ack);
  // A bundle is tried only if there was no single item. If neither settles the purchase, the offer
  // stays visible and the store is not told.
  if (!item && !TakeBundle(player, ack)) return;
  Raise("hide-newbie-offer");
  YRPlayerPrefs::SetBool(HiddenOffers::Newbie, true);
  // Before the store forgets the purchase: its offer must not come back.
  YRPlayerPrefs::Flush();
  // Bundles have shown their reward in Take already.
  if (!HasBundle(ack)) ShowItem(player, ack, item.value_or(Item()));
  Settle(ack, isNew);
}

Item DescribeBoosters(int kills, int goals) {
  // The text names both counts, but the item has room for one amount and carries the goals: 3
  // kills and 5 goals give 5.
  if (kills >= 1 && goals >= 1) {
    return {std::to_string(kills) + " " + Localized("KILL") + " + " + std::to_string(goals) + " " +
                Localized("GOAL_BOOSTERS"),
            GameCurrencyType::KillAndGoalChestBooster, goals};
  }
  if (kills >= 1) {
    std::string text = std::to_string(kills) + " " + Localized("KILL_BOOSTERS");
    // One booster has a text of its own, in the singular.
    if (kills == 1) text = Localized("KILL_BOOST_ONE", "VAL", "1");
    return {text, GameCurrencyType::KillChestBooster, kills};
  }
  if (goals >= 1) {
    return {std::to_string(goals) + " " + Localized("GOAL_BOOSTERS"),
            GameCurrencyType::GoalChestBooster, goals};
  }
  return {"", GameCurrencyType::KillChestBooster, 0};
}

Item TakeBoosters(UserData& player, const wire::InGamePurchaseAck& ack) {
  const auto& packages = The<ConfigManager>().GetTokenBoostStoreConfig().elements;
  auto bought = std::ranges::find_if(
      packages, [&](const auto& option) { return option && option->packageID == ack.pkgID; });
  // A package that the configuration doesn't list leaves the boosters as they are and gives an
  // amount of 0.
  if (bought == packages.end()) return DescribeBoosters(0, 0);
  // The old count moves by as much as the new one, which keeps the gap between them: with old 4
  // and new 10, an answer of 15 makes old 4 + (15 - 10) = 9. The new count must be overwritten
  // afterwards, or the difference would be 0.
  player.oldGoalBoosterLeft += ack.goalBoosterLeft - player.newGoalBoosterLeft;
  player.newGoalBoosterLeft = ack.goalBoosterLeft;
  player.oldKillBoosterLeft += ack.killBoosterLeft - player.newKillBoosterLeft;
  player.newKillBoosterLeft = ack.killBoosterLeft;
  return DescribeBoosters((*bought)->killBoosterCount, (*bought)->goalBoosterCount);
}

void OnBoughtWithGems(const wire::InGamePurchaseAck& ack) {
  UserData& player = CurrentUser();
  // Stored before the error check, because a failure raises the weekly booster event as well.
  player.showWeeklyBooster = ack.showWeeklyBooster;
  if (ack.errorCode == 1) {
    Raise("non-curr-buy-fail", std::string(ack.pkgID));
    return Raise("show-weekly-booster");
  }
  player.SetGem(ack.gems);
  Item item = TakeBoosters(player, ack);
  Raise("hud-update");
  Raise("non-curr-buy-success", std::string(ack.pkgID));
  // No accept action is needed: gems and boosters are already booked, unlike in ShowItem.
  modals::OpenPaymentModal(item.text, item.currency, item.amount, {});
  Raise("show-weekly-booster");
}

const AnswerHandlers purchaseAnswers = {
    {"PU", Decoded<OnPurchase>},
    {"IGPA", Decoded<OnBoughtWithGems>},
};

}  // namespace
}  // namespace game
