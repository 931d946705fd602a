#pragma once

#include <cstdint>

#include "wire/economy/offers.h"
#include "wire/record.h"

namespace server {

struct Player;
class Clock;
class Server;

// What was sold to a player, and what comes back some day. Times are Unix times.
struct ShopRecord {
  int32_t vaultSize = 1;     // the level of the vault they get
  int64_t vaultUntil = 0;    // when the present one closes
  int64_t boosterTime = 0;   // of the next free booster
  int64_t welcomeUntil = 0;  // the end of the offer for new players; 0 before it begins
  int64_t saleTime = 0;      // from when on sales are offered again

  template <class T>
  static constexpr auto wire = wire::Fields(wire::Field<&T::vaultSize>("vaultSize"),
                                            wire::Field<&T::vaultUntil>("vaultUntil"),
                                            wire::Field<&T::boosterTime>("boosterTime"),
                                            wire::Field<&T::welcomeUntil>("welcomeUntil"),
                                            wire::Field<&T::saleTime>("saleTime"));
};

// What the player is offered from now on: the vault, the free booster, and, where the server has
// such offers, the one for new players and the sale of the season.
void RenewShop(const Server& server, Player& player);

// The sale of the season alone, with the seconds left of it.
void RenewSales(const Clock& clock, Player& player);

// What the packages of such offers hold, whether they are on offer now or not; none for others.
wire::Box<wire::NewbieOffer> NewbieOfferIn(const wire::Text& package);
wire::Box<wire::Sale> SaleIn(const wire::Text& package);
wire::Box<wire::RamadanSale> RamadanSaleIn(const wire::Text& package);

}  // namespace server
