#include "server/shop.h"

#include <algorithm>
#include <chrono>
#include <optional>

#include "server/built_in.h"
#include "server/server.h"
#include "wire/account/offers.h"
#include "wire/account/stores.h"

namespace server {
namespace {

using namespace std::chrono;

constexpr int64_t kDay = 86'400;

// --- The vault ---

// Open for a week, then closed for half a day.
void RenewVault(Player& player, int64_t now) {
  constexpr int64_t kOpen = 7 * kDay, kClosed = kDay / 2;
  int64_t& end = player.shop.vaultUntil;
  if (now >= end + kClosed) end = now + kOpen;
  wire::UserPayload& user = player.user;
  bool isOpen = now < end;
  user.vaultLevel = isOpen ? player.shop.vaultSize : 0;
  user.vaultTimeLeft = isOpen ? static_cast<int32_t>(end - now) : 0;
  user.vaultNextAvailable = isOpen ? 0 : end + kClosed - now;
}

// --- The offer for new players ---

void Welcome(Player& player, int64_t now) {
  static const auto config = BuiltIn<wire::NewbieConfig>("Config/newbie_offer_config");
  int64_t& end = player.shop.welcomeUntil;
  if (end == 0) end = now + config.durationInDays * kDay;
  player.user.newbieOffer = nullptr;
  if (now >= end || config.options.empty()) return;
  size_t choice = std::hash<std::string>()(player.user.userId) % config.options.size();
  const wire::Newbie& offer = config.options[choice];
  player.user.newbieOffer = wire::NewbieOffer{.coins = offer.coins,
                                              .gems = offer.gems,
                                              .chestType = offer.chestType,
                                              .diceId = offer.diceId,
                                              .packageId = offer.packageId,
                                              .duration = static_cast<float>(end - now)};
}

// --- Sales ---

// The days from the first to the last one.
struct Season {
  sys_days first, last;

  // Seconds until it is over; 0 outside.
  int64_t Left(int64_t now) const {
    int64_t begin = first.time_since_epoch().count() * kDay;
    int64_t end = (last.time_since_epoch().count() + 1) * kDay;
    return now >= begin && now < end ? end - now : 0;
  }
};

int64_t GrantOf(const char* store, size_t index) {
  auto options = BuiltIn<wire::StoreConfig>(std::string("Config/") + store).options;
  return index < options.size() ? options[index].grant : 0;
}

// Before Christmas and around New Year. Until Twelfth Night the sale is that of the year before.
wire::Box<wire::Sale> WinterSale(year today, int64_t now) {
  constexpr int kPack = 1;
  wire::Sale sale{.packIndex = kPack, .gems = 350};
  if (int64_t left = Season{today / 12 / 10, today / 12 / 27}.Left(now)) {
    sale.saleType = wire::SaleType::XmasSale;
    sale.diceID = "77";
    sale.duration = left;
  }
  for (year start : {today, today - years(1)}) {
    int64_t left = Season{start / 12 / 28, (start + years(1)) / 1 / 6}.Left(now);
    if (left == 0) continue;
    sale.saleType = wire::SaleType::NewYearSale;
    sale.diceID = "79";
    sale.duration = left;
  }
  if (sale.duration == 0) return nullptr;
  bool isXmas = sale.saleType == wire::SaleType::XmasSale;
  sale.coins = static_cast<int32_t>(GrantOf(isXmas ? "xmas_store" : "new_year_store", kPack));
  return sale;
}

// In the month of fasting, which the moon decides.
wire::Box<wire::RamadanSale> FestiveSale(int64_t now) {
  constexpr sys_days kFirstDays[] = {2026y / 2 / 18, 2027y / 2 / 8, 2028y / 1 / 28,
                                     2029y / 1 / 16, 2030y / 1 / 6, 2030y / 12 / 26,
                                     2031y / 12 / 15};
  for (sys_days first : kFirstDays) {
    int64_t left = Season{first, first + days(29)}.Left(now);
    if (left == 0) continue;
    return wire::RamadanSale{.coins = static_cast<int32_t>(GrantOf("ramadan_store", 0)),
                             .gems = 250,
                             .diceID = "78",
                             .duration = static_cast<float>(left)};
  }
  return nullptr;
}

void RenewSales(Player& player, int64_t now) {
  player.user.saleOffer = nullptr;
  player.user.ramadanSaleOffer = nullptr;
  // One offer at a time is enough.
  if (now < player.shop.saleTime || player.user.newbieOffer) return;
  year today = year_month_day(floor<days>(sys_seconds(seconds(now)))).year();
  player.user.saleOffer = WinterSale(today, now);
  player.user.ramadanSaleOffer = FestiveSale(now);
}

}  // namespace

void RenewShop(const Server& server, Player& player) {
  auto now = server.clock.UnixSeconds();
  RenewVault(player, now);
  player.user.showWeeklyBooster = now >= player.shop.boosterTime;
  if (!server.hasOffers) return;
  Welcome(player, now);
  RenewSales(player, now);
}

}  // namespace server
