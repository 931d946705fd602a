#include <algorithm>
#include <array>
#include <cstdlib>

#include "server/built_in.h"
#include "server/club_gifts.h"
#include "server/handlers.h"
#include "server/server.h"
#include "wire/account/stores.h"
#include "wire/economy/purchase.h"
#include "wire/economy/vault_config.h"

// What the stores sell. Whoever says that they have paid is believed: this server has no store to
// ask.
namespace server {
namespace {

using wire::CompletePurchaseAck;

void Deliver(wire::UserPayload& user, CompletePurchaseAck& ack, std::string_view store,
             int64_t amount) {
  if (store == "gem_store" || store == "gem_store_exp_1") {
    user.gems += ack.gems = amount;
  } else if (store == "boost_store") {
    user.xpMul = ack.xpMul = 4;
    ack.xpMulExp = static_cast<float>(amount);
  } else if (store == "chest_store") {
    user.magicChest += ack.magicChest = static_cast<int32_t>(amount);
  } else if (store == "card_store") {
    user.cards += ack.cardBonus = static_cast<int32_t>(amount);
  } else if (store == "vault_store") {
    user.coins += user.vaultCoins;
    ack.vaultRewardAck = wire::VaultRewardAck{.vaultCoins = user.vaultCoins};
    user.vaultCoins = 0;
  } else {
    user.coins += ack.coins = amount;
  }
}

// The other members of the club get a share.
bool SellClubPack(Session& session, CompletePurchaseAck& ack) {
  Player& buyer = session.Me();
  auto options = BuiltIn<wire::ClubOfferStoreConfig>("Config/club_offer_store").options;
  auto bought = std::ranges::find(options, ack.pkgId, &wire::ClubOfferStoreOption::pkgId);
  Club* club = ClubOf(session.server, buyer);
  if (bought == options.end() || !club) return false;
  buyer.user.gems += ack.clubOfferGems = bought->grant;
  PostOffer(session.server, *club, MemberOf(buyer), std::atoi(bought->clubGiveaway.c_str()),
            bought->totalShares);
  return true;
}

void CompletePurchase(Session& session, const wire::CompletePurchase& paid) {
  static constexpr std::array kStores = {"gold_store",       "gem_store",       "boost_store",
                                         "chest_store",      "card_store",      "vault_store",
                                         "gold_store_exp_1", "gem_store_exp_1", "big_bet_store"};
  CompletePurchaseAck ack{.pkgId = paid.pkgId, .errorCode = 1, .transactionID = paid.transactionID};
  ack.success = SellClubPack(session, ack);
  for (const char* store : kStores) {
    auto options = BuiltIn<wire::StoreConfig>("Config/" + std::string(store)).options;
    auto bought = std::ranges::find(options, paid.pkgId, &wire::StoreOption::pkgId);
    if (bought == options.end()) continue;
    ack.success = true;
    Deliver(session.Me().user, ack, store, bought->grant);
    break;
  }
  if (ack.success) ack.errorCode = 0;
  session.Send("us", "PU", ack);
}

void BuyWithGems(Session& session, const wire::InGamePurchase& wanted) {
  static const auto packages =
      BuiltIn<wire::TokenBoostConfig>("Config/chestbooster_config").elements;
  wire::UserPayload& user = session.Me().user;
  auto bought = std::ranges::find_if(
      packages, [&](const auto& option) { return option->packageID == wanted.pkgID; });
  bool sold = bought != packages.end() && user.gems >= (*bought)->gemCost;
  if (sold) {
    user.gems -= (*bought)->gemCost;
    user.killBoosterLeft += (*bought)->killBoosterCount;
    user.goalBoosterLeft += (*bought)->goalBoosterCount;
  }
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
