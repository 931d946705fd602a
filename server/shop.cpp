/*
 * Works out what the shop offers a player at this moment and writes it into the user payload.
 * RenewShop sets the vault and the booster flag, then, on a server with offers, the welcome offer
 * and after it the seasonal sales, which stay empty while a welcome offer is there. The ends of
 * the vault and the welcome offer are kept in the shop record as Unix seconds, while the payload
 * gets the seconds left. What a package holds is looked up in built-in configs, without regard to
 * dates.
 */
#include "server/shop.h"

#include <algorithm>
#include <chrono>
#include <optional>

#include "server/built_in.h"
#include "server/levels.h"
#include "server/server.h"
#include "wire/economy/offers.h"
#include "wire/economy/stores.h"

namespace server {
namespace {

using namespace std::chrono;

constexpr int64_t kDay = 86'400;

// --- The vault ---

// Open for a week, then closed for half a day.
void RenewVault(Player& player, int64_t now) {
  constexpr int64_t kOpen = 7 * kDay, kClosed = kDay / 2;
  int64_t& end = player.shop.vaultUntil;
  // Has to come before isOpen is worked out, or a vault that is due again would be shown as closed
  // once more. The new week counts from this call, and a record that still holds 0 opens at once.
  if (now >= end + kClosed) end = now + kOpen;
  wire::UserPayload& user = player.user;
  user.vaultMinXp = LevelStart(kVaultLevel);
  bool isOpen = now < end;
  user.vaultLevel = isOpen ? player.shop.vaultSize : 0;
  user.vaultTimeLeft = isOpen ? static_cast<int32_t>(end - now) : 0;
  // Seconds until the pause is over: one hour after closing, 43,200 - 3,600 = 39,600.
  user.vaultNextAvailable = isOpen ? 0 : end + kClosed - now;
}

// --- The offer for new players ---

const wire::NewbieConfig& Welcomes() {
  static const auto config = BuiltIn<wire::NewbieConfig>("Config/newbie_offer_config");
  return config;
}

void Welcome(Player& player, int64_t now) {
  const wire::NewbieConfig& config = Welcomes();
  int64_t& end = player.shop.welcomeUntil;
  // Set at the first call and kept by later ones; 3 days give now + 259,200.
  if (end == 0) end = now + config.durationInDays * kDay;
  player.user.newbieOffer = nullptr;
  if (now >= end || config.options.empty()) return;
  // The hash ties the choice to the user id, so within a run of the server a player gets the same
  // option again while the list is unchanged.
  size_t choice = std::hash<std::string>()(player.user.userId) % config.options.size();
  player.user.newbieOffer = NewbieOfferIn(config.options[choice].packageId);
  player.user.newbieOffer->duration = static_cast<float>(end - now);
}

// --- Sales ---

// The days from the first to the last one.
struct Season {
  sys_days first, last;

  // Seconds until it is over; 0 outside.
  int64_t Left(int64_t now) const {
    int64_t begin = first.time_since_epoch().count() * kDay;
    // The midnight in UTC after the last day, so that this day counts in full: at 23:59 on it, 60
    // seconds are left.
    int64_t end = (last.time_since_epoch().count() + 1) * kDay;
    return now >= begin && now < end ? end - now : 0;
  }
};

// Before Christmas and around New Year. Until Twelfth Night the sale is that of the year before.
wire::Box<wire::Sale> WinterSale(year today, int64_t now) {
  wire::Box<wire::Sale> sale;
  if (int64_t left = Season{today / 12 / 10, today / 12 / 27}.Left(now)) {
    sale = SaleIn("winter_sale_2");
    sale->duration = left;
  }
  // On 3 January the running sale began in the year before, so both years are tried. Their seasons
  // do not overlap, hence at most one round gets past the check.
  for (year start : {today, today - years(1)}) {
    int64_t left = Season{start / 12 / 28, (start + years(1)) / 1 / 6}.Left(now);
    if (left == 0) continue;
    sale = SaleIn("new_year_sale_2");
    sale->duration = left;
  }
  return sale;
}

// In the month of fasting, which the moon decides.
wire::Box<wire::RamadanSale> FestiveSale(int64_t now) {
  // The lunar year is about eleven days shorter than the solar one, so 2030 has two entries. After
  // the last season, which ends on 13 January 2032, the table yields no sale.
  constexpr sys_days kFirstDays[] = {2026y / 2 / 18, 2027y / 2 / 8, 2028y / 1 / 28,
                                     2029y / 1 / 16, 2030y / 1 / 6, 2030y / 12 / 26,
                                     2031y / 12 / 15};
  for (sys_days first : kFirstDays) {
    int64_t left = Season{first, first + days(29)}.Left(now);
    if (left == 0) continue;
    auto sale = RamadanSaleIn("crescent_sale_1");
    sale->duration = static_cast<float>(left);
    return sale;
  }
  return nullptr;
}

// The option with that package, and its place among them.
std::optional<std::pair<wire::StoreOption, int>> Find(const char* store,
                                                      const wire::Text& package) {
  auto options = BuiltIn<wire::StoreConfig>(std::string("Config/") + store).options;
  auto found = std::ranges::find(options, package, &wire::StoreOption::pkgId);
  if (found == options.end()) return {};
  return std::pair(*found, static_cast<int>(found - options.begin()));
}

}  // namespace

wire::Box<wire::NewbieOffer> NewbieOfferIn(const wire::Text& package) {
  const auto& options = Welcomes().options;
  auto offer = std::ranges::find(options, package, &wire::Newbie::packageId);
  if (offer == options.end()) return nullptr;
  return wire::NewbieOffer{.coins = offer->coins,
                           .gems = offer->gems,
                           .chestType = offer->chestType,
                           .diceId = offer->diceId,
                           .packageId = package};
}

wire::Box<wire::Sale> SaleIn(const wire::Text& package) {
  struct Kind {
    wire::SaleType type;
    const char* store;
    const char* dice;
  };
  constexpr Kind kKinds[] = {{wire::SaleType::XmasSale, "xmas_store", "77"},
                             {wire::SaleType::NewYearSale, "new_year_store", "79"}};
  // The first store that lists the package decides the type, the dice and the place in the list.
  // The duration is left for WinterSale to set.
  for (const Kind& kind : kKinds) {
    auto found = Find(kind.store, package);
    if (!found) continue;
    auto [option, index] = *found;
    return wire::Sale{.packIndex = index,
                      .coins = static_cast<int32_t>(option.grant),
                      .gems = 350,
                      .diceID = kind.dice,
                      .saleType = kind.type};
  }
  return nullptr;
}

wire::Box<wire::RamadanSale> RamadanSaleIn(const wire::Text& package) {
  auto found = Find("ramadan_store", package);
  if (!found) return nullptr;
  return wire::RamadanSale{
      .coins = static_cast<int32_t>(found->first.grant), .gems = 250, .diceID = "78"};
}

void RenewSales(const Clock& clock, Player& player) {
  int64_t now = clock.UnixSeconds();
  // Cleared before the checks, so that a sale that has ended or is held back leaves the payload.
  player.user.saleOffer = nullptr;
  player.user.ramadanSaleOffer = nullptr;
  // One offer at a time is enough.
  if (now < player.shop.saleTime || player.user.newbieOffer) return;
  year today = year_month_day(floor<days>(sys_seconds(seconds(now)))).year();
  player.user.saleOffer = WinterSale(today, now);
  player.user.ramadanSaleOffer = FestiveSale(now);
}

void RenewShop(const Server& server, Player& player) {
  auto now = server.clock.UnixSeconds();
  RenewVault(player, now);
  player.user.showWeeklyBooster = now >= player.shop.boosterTime;
  if (!server.hasOffers) return;
  // Has to precede RenewSales, which looks at newbieOffer to decide whether a sale may be shown.
  Welcome(player, now);
  RenewSales(server.clock, player);
}

}  // namespace server
