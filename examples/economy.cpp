#include "economy/store_type.h"
#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"

namespace examples {
namespace {

using game::CurrentUser;
using game::ModalManager;
using game::StoreType;
using game::The;
using game::YRTime;

constexpr int kDay = 86'400;

void OpenSale(wire::SaleType type) {
  wire::Sale sale{.coins = 300'000,
                  .gems = 350,
                  .duration = YRTime::UnixTimeNow() + kDay + 6 * 3'600,
                  .saleType = type};
  CurrentUser().saleOffer = sale;
  The<ModalManager>().OpenSaleModal(sale, false);
}

const Examples economy = {
    {"StoreModal", [] { The<ModalManager>().OpenStoreModal(StoreType::Gold, -1, false); }},
    {"StoreModalNew",
     [] {
       CurrentUser().experimentData = {{"ISXP", 1}};
       The<ModalManager>().OpenStoreModal(StoreType::Gem, -1, false);
     }},
    {"ClubOfferInfoModal", [] { The<ModalManager>().OpenClubOfferInfoModal(1); }},
    {"ChristmasSaleModal", [] { OpenSale(wire::SaleType::XmasSale); }},
    {"NewYearSaleModal", [] { OpenSale(wire::SaleType::NewYearSale); }},
    {"RamadanSaleModal",
     [] {
       CurrentUser().ramadanSaleOffer = wire::RamadanSale{.coins = 200'000, .gems = 250};
       CurrentUser().ramadanSaleEnd = YRTime::UnixTimeNow() + 2 * kDay;
       The<ModalManager>().OpenRamadanSaleModal(200'000, 250, "", false);
     }},
    {"NewbieOfferModal",
     [] {
       CurrentUser().newbieOffer = wire::NewbieOffer{.coins = 90'000, .gems = 100, .chestType = 1};
       CurrentUser().newBieOfferExpiryTime = YRTime::UtcAfter(2.6 * kDay);
       The<ModalManager>().OpenNewbieOfferModal(90'000, 100, 1, "", "", false);
     }},
};

}  // namespace
}  // namespace examples
