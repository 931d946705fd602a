/*
 * Turns payments and gems into goods. CompletePurchase checks the token against the accounts and
 * the book, then Deliver looks for the package in one store after another, changes the account and
 * notes in the answer what was given. The token is kept with the player, and all is saved before
 * the client hears of success. SellClubPack, SellVault and SellOffer return false before they
 * change anything, so the next one can be tried. BuyWithGems is separate: it takes gems from the
 * balance and needs no book.
 */
#include <algorithm>
#include <array>
#include <cstdlib>
#include <filesystem>
#include <sstream>
#include <stdexcept>

#include "engine/files.h"
#include "server/built_in.h"
#include "server/chests.h"
#include "server/clubs/club_gifts.h"
#include "server/dices.h"
#include "server/handlers.h"
#include "server/server.h"
#include "server/special_events.h"
#include "wire/economy/purchase.h"
#include "wire/economy/stores.h"
#include "wire/economy/vault_config.h"

// What the stores sell. Nobody pays real money here: a test store sells instead. Its book is the
// file "sold.txt" in the server's folder, with a line for each purchase: its token, a space and the
// product. Each is honoured once.
namespace server {
namespace {

using wire::CompletePurchaseAck;

// The name of the store decides what the amount means: gems, seconds of boost, chests, cards, or
// coins for the rest. The chained assignments run from right to left, so the answer gets the
// amount bought and not the new balance: with 250 gems, 500 more put 500 in the answer and 750 in
// the account. A boost is the exception, as its answer tells the state afterwards.
void Deliver(const Clock& clock, Player& player, CompletePurchaseAck& ack, std::string_view store,
             int64_t amount) {
  wire::UserPayload& user = player.user;
  if (store == "gem_store" || store == "gem_store_exp_1") {
    user.gems += ack.gems = amount;
  } else if (store == "boost_store") {
    player.Boost(clock, amount);
    ack.xpMul = player.XpMultiplier(clock);
    ack.xpMulExp = static_cast<float>(clock.SecondsUntil(player.boostUntil));
  } else if (store == "chest_store") {
    user.magicChest += ack.magicChest = static_cast<int32_t>(amount);
  } else if (store == "card_store") {
    user.cards += ack.cardBonus = static_cast<int32_t>(amount);
  } else {
    user.coins += ack.coins = amount;
  }
}

// All that is in the vault, with a chest and the gems of the size that was paid. The next one is
// larger.
bool SellVault(Player& player, CompletePurchaseAck& ack) {
  static const auto levels = BuiltIn<wire::VaultConfig>("Config/vault_config").levels;
  auto options = BuiltIn<wire::StoreConfig>("Config/vault_store").options;
  auto bought = std::ranges::find(options, ack.pkgId, &wire::StoreOption::pkgId);
  if (bought == options.end()) return false;
  // The place in the store is the size, from 1: the third option looks up level "3". The order of
  // the options in the configuration therefore matters.
  auto size = static_cast<int32_t>(bought - options.begin()) + 1;
  wire::UserPayload& user = player.user;
  const auto* vault = levels.Get(std::to_string(size));
  // The level, its content and its bonus may each be missing; the vault then brings no gems.
  bool hasGems = vault && *vault && !(*vault)->bonusItems.empty();
  // Empties the vault in the same step that notes its coins, so they can't be paid twice.
  wire::VaultRewardAck reward{.vaultCoins = std::exchange(user.vaultCoins, 0),
                              .vaultGems = hasGems ? (*vault)->bonusItems[0]->value : 0};
  user.coins += reward.vaultCoins;
  user.gems += reward.vaultGems;
  reward.chestRewardData = FillChest(user);
  ack.vaultRewardAck = std::move(reward);
  // Of five levels, size 2 leads to 3, while 5 stays 5. The maximum below keeps a purchase of a
  // smaller vault from shrinking what the player has reached.
  int32_t next = std::min(size + 1, static_cast<int32_t>(std::ssize(levels)));
  player.shop.vaultSize = std::max(player.shop.vaultSize, next);
  return true;
}

// The other members of the buyer's club get a share.
bool SellClubPack(Session& session, CompletePurchaseAck& ack) {
  Player& buyer = session.Me();
  auto options = BuiltIn<wire::ClubOfferStoreConfig>("Config/club_offer_store").options;
  auto bought = std::ranges::find(options, ack.pkgId, &wire::ClubOfferStoreOption::pkgId);
  Club* club = ClubOf(session.server, buyer);
  if (bought == options.end()) return false;
  // The buyer gets the gems even without a club; only the share for the others needs one.
  buyer.user.gems += ack.clubOfferGems = bought->grant;
  if (!club) return true;
  PostOffer(session.server, *club, MemberOf(buyer), std::atoi(bought->clubGiveaway.c_str()),
            bought->totalShares);
  return true;
}

void GiveSpecialDice(wire::UserPayload& user, const wire::Text& dice) {
  // An empty id means that the offer has no die, and a die that the player owns isn't added again.
  if (!dice.empty() && !std::ranges::count(user.specialDices, dice)) {
    user.specialDices.push_back(dice);
  }
}

template <class Offer>
void GiveOffer(wire::UserPayload& user, const Offer& offer) {
  user.coins += offer.coins;
  user.gems += offer.gems;
  GiveSpecialDice(user, offer.diceId);
}

void GiveNewbieOffer(Player& player, const wire::NewbieOffer& offer, CompletePurchaseAck& ack) {
  constexpr int kFacesInChest = 4;
  wire::UserPayload& user = player.user;
  player.shop.welcomeUntil = 1;  // long ago
  user.newbieOffer = nullptr;
  wire::NewbiePurchaseReward reward{
      .coins = offer.coins, .gems = offer.gems, .diceId = offer.diceId};
  GiveOffer(user, reward);
  // Four faces, and none when the chest type is 0. Each goes both into the answer and to the
  // player.
  for (int face = 0; offer.chestType > 0 && face < kFacesInChest; ++face) {
    reward.chestRewardData.push_back(AnyDiceFace(user));
    Give(user, *reward.chestRewardData.back());
  }
  ack.newbiePurchaseReward = std::move(reward);
}

// There is one for each player. The next comes when this one would have ended.
template <class Sale>
void EndSale(const Clock& clock, Player& player, wire::Box<Sale>& running) {
  // Brings the sales up to date first. The box is a reference into the same player, so it is
  // checked again afterwards.
  if (running) RenewSales(clock, player);
  if (!running) return;
  // Must be worked out before the sale is cleared. At time 1000, with a duration of 600, the next
  // one is due at 1600.
  player.shop.saleTime = clock.UnixSeconds() + static_cast<int64_t>(running->duration);
  running = nullptr;
}

// What is on offer for a time. A phone may report late what was paid in time.
bool SellOffer(const Clock& clock, Player& player, CompletePurchaseAck& ack) {
  // Offers are found by the package's id and not by what the account shows now, so one that has
  // already ended is still delivered.
  if (auto offer = NewbieOfferIn(ack.pkgId)) {
    GiveNewbieOffer(player, *offer, ack);
  } else if (auto sale = SaleIn(ack.pkgId)) {
    EndSale(clock, player, player.user.saleOffer);
    ack.saleRewardAck = wire::SaleRewardAck{.packIndex = sale->packIndex,
                                            .coins = sale->coins,
                                            .gems = sale->gems,
                                            .diceId = sale->diceID,
                                            .saleType = sale->saleType};
    GiveOffer(player.user, *ack.saleRewardAck);
  } else if (auto festive = RamadanSaleIn(ack.pkgId)) {
    EndSale(clock, player, player.user.ramadanSaleOffer);
    ack.ramadanSaleRewardAck = wire::RamadanSaleRewardAck{
        .coins = festive->coins, .gems = festive->gems, .diceId = festive->diceID};
    GiveOffer(player.user, *ack.ramadanSaleRewardAck);
  } else {
    return false;
  }
  return true;
}

bool Deliver(Session& session, CompletePurchaseAck& ack) {
  const Clock& clock = session.server.clock;
  static constexpr std::array kStores = {"gold_store",      "gem_store",    "boost_store",
                                         "chest_store",     "card_store",   "gold_store_exp_1",
                                         "gem_store_exp_1", "big_bet_store"};
  for (const char* store : kStores) {
    auto options = BuiltIn<wire::StoreConfig>("Config/" + std::string(store)).options;
    auto bought = std::ranges::find(options, ack.pkgId, &wire::StoreOption::pkgId);
    // Goes on to the next store. The first one that has the package delivers it, so an id in two
    // stores counts for the earlier.
    if (bought == options.end()) continue;
    Deliver(clock, session.Me(), ack, store, bought->grant);
    return true;
  }
  // Evaluation stops at the first seller that returns true, so one purchase is delivered once. The
  // order decides if several know the id.
  return SellClubPack(session, ack) || SellVault(session.Me(), ack) ||
         SellOffer(clock, session.Me(), ack) || SellEventPackage(clock, session.Me(), ack);
}

// Throws when the book can't be read. The phone's store forgets what is refused, so the phone hears
// no answer then, and reports the purchase again.
bool IsPaid(const Server& server, const wire::CompletePurchase& paid) {
  std::string file = server.folder + "/sold.txt";
  auto text = engine::files::Read(file);
  // Without a file the book counts as empty and the purchase is refused. A file that exists but
  // can't be read must not look the same.
  if (!text && std::filesystem::exists(file)) throw std::runtime_error("can't read " + file);
  std::istringstream book(text.value_or(""));
  // Reads word by word, so neither a token nor a product may contain a space. An empty token
  // matches nothing.
  for (std::string token, product; book >> token >> product;) {
    // Both must match: a token paid for one product doesn't fetch another.
    if (token == paid.googleToken && product == paid.pkgId) return true;
  }
  return false;
}

bool IsHonoured(const Server& server, const wire::Text& token) {
  // Looks through all players and not just the buyer, so that a token can't be used again from
  // another account.
  return std::ranges::any_of(server.players.All(), [&](const auto& player) {
    return std::ranges::count(player->purchases, token) > 0;
  });
}

void CompletePurchase(Session& session, const wire::CompletePurchase& paid) {
  // With the last one the client tells the player nothing.
  enum { kNone = 0, kRefused = 1, kHonouredBefore = 2 };
  Player& me = session.Me();
  // Starts as refused, so whatever doesn't reach the delivery is answered that way.
  CompletePurchaseAck ack{
      .pkgId = paid.pkgId, .errorCode = kRefused, .transactionID = paid.transactionID};
  // Asked before the book, where the line still stands after the purchase was honoured.
  if (IsHonoured(session.server, paid.googleToken)) {
    ack.errorCode = kHonouredBefore;
  } else if (IsPaid(session.server, paid) && Deliver(session, ack)) {
    ack.success = true;
    ack.errorCode = kNone;
    // Noted only after the delivery, so that a package nobody sells doesn't use up its token. The
    // goods and the token are then saved together.
    me.purchases.push_back(paid.googleToken);
  }
  // The phone's store forgets the purchase as soon as it hears the answer. Where nothing can be
  // kept it hears none, and reports the purchase again.
  if (ack.errorCode != kRefused && !session.server.players.Save()) return;
  session.Send("us", "PU", ack);
}

void BuyWithGems(Session& session, const wire::InGamePurchase& wanted) {
  static const auto packages =
      BuiltIn<wire::TokenBoostConfig>("Config/chestbooster_config").elements;
  wire::UserPayload& user = session.Me().user;
  auto bought = std::ranges::find_if(
      packages, [&](const auto& option) { return option->packageID == wanted.pkgID; });
  bool isFree = bought != packages.end() && (*bought)->gemCost == 0;
  // A free package depends on the weekly flag, any other on the balance: one for 100 gems is sold
  // to a player with exactly 100.
  bool sold = bought != packages.end() &&
              (isFree ? user.showWeeklyBooster : user.gems >= (*bought)->gemCost);
  if (sold && isFree) {
    constexpr int kWeek = 7 * 86'400;
    // Cleared at once, so a second request is refused; the time set below lies a week ahead.
    user.showWeeklyBooster = false;
    session.Me().shop.boosterTime = session.server.clock.UnixSeconds() + kWeek;
  }
  if (sold) {
    // Right for free packages too, as their cost is 0.
    user.gems -= (*bought)->gemCost;
    user.killBoosterLeft += (*bought)->killBoosterCount;
    user.goalBoosterLeft += (*bought)->goalBoosterCount;
  }
  // Unlike the answer to a payment, this one carries the balances as they are now, also after a
  // refusal.
  session.Send("us", "IGPA",
               wire::InGamePurchaseAck{.gems = static_cast<int32_t>(user.gems),
                                       .pkgID = wanted.pkgID,
                                       .errorCode = sold ? 0 : 1,
                                       .goalBoosterLeft = user.goalBoosterLeft,
                                       .killBoosterLeft = user.killBoosterLeft,
                                       .showWeeklyBooster = user.showWeeklyBooster});
}

const Handlers purchases = {
    {"us", "PU", Decoded<CompletePurchase>},
    {"us", "IGP", Decoded<BuyWithGems>},
};

}  // namespace
}  // namespace server
