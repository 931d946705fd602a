/*
 * Keeps the lobby's offer buttons in step with the user's offers. Each subclass works out its
 * seconds left, and the base class shows the button, counts down and hides it when the time falls
 * below 0. A fetched user brings a button back if its offer still runs. Clicks read the offer anew
 * from the current user and open its modal.
 */
#include "economy/offers/offer_lobby.h"

#include "account/user_manager.h"
#include "economy/hidden_offers.h"
#include "economy/modals.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/modals.h"

namespace game {
namespace {

const Components<SaleLobby, RamadanSaleLobby, NewbieOfferLobby> components;

}  // namespace

// An offer can begin while the lobby is open.
void OfferLobby::OnCreated() { Listen("user-get", this, &OfferLobby::OnUserFetched); }

// 0 still counts as running, just as in OnUpdate, which ends the offer only below 0.
void OfferLobby::OnUserFetched() { Owner().SetActive(TimeLeft() >= 0); }

void OfferLobby::OnUpdate() {
  // After a logout, until the login is shown.
  if (!The<UserManager>().GetUser()) return;
  int64_t left = TimeLeft();
  // Remembers the last value, so that the step from running to over is seen once. With 1, 0, -1
  // the user is renewed at -1; a button that starts without an offer goes from -1 to -1 and asks
  // for nothing.
  int64_t before = std::exchange(shown_, left);
  if (left < 0) {
    // Another offer may take its turn.
    if (before >= 0) The<UserManager>().Renew();
    return OnExpired();
  }
  // Called on every update, but the text is only rebuilt when the second changes.
  if (left == before) return;
  timerText->SetText(YRTime::FormatTime(int32_t(left), 2, true));
}

// --- Sales ---

void SaleLobby::OnCreated() {
  OfferLobby::OnCreated();
  // Hides it only for now: the next "user-get" shows it again while the sale has time left.
  Listen("hide-sale", this, &SaleLobby::Hide);
}

int64_t SaleLobby::TimeLeft() const {
  const auto& sale = CurrentUser().saleOffer;
  // Despite its name, duration is used as a Unix time at which the sale ends.
  return sale ? sale->duration - YRTime::UnixTimeNow() : -1;
}

void SaleLobby::OnClick() {
  if (modals::CanShowNetworkError(true)) return;
  if (const auto& sale = CurrentUser().saleOffer) {
    Click();
    modals::OpenSaleModal(*sale, false);
  }
}

void RamadanSaleLobby::OnCreated() {
  OfferLobby::OnCreated();
  Listen("hide-ramadan-sale", this, &RamadanSaleLobby::HideForGood);
}

int64_t RamadanSaleLobby::TimeLeft() const {
  const UserData& user = CurrentUser();
  // With the flag set TimeLeft is -1 even for a running sale, so a fetched user can't bring the
  // button back.
  bool isHidden = YRPlayerPrefs::GetBool(HiddenOffers::FestivalSale);
  return user.ramadanSaleOffer && !isHidden ? user.ramadanSaleEnd - YRTime::UnixTimeNow() : -1;
}

void RamadanSaleLobby::HideForGood() {
  Hide();
  YRPlayerPrefs::SetBool(HiddenOffers::FestivalSale, true);
}

void RamadanSaleLobby::OnClick() {
  const auto& sale = CurrentUser().ramadanSaleOffer;
  if (sale) {
    Click();
    modals::OpenRamadanSaleModal(sale->coins, sale->gems, sale->diceID, false);
  }
}

// --- The first days ---

int64_t NewbieOfferLobby::TimeLeft() const {
  const UserData& user = CurrentUser();
  return user.newbieOffer ? int64_t(YRTime::SecondsUntil(user.newBieOfferExpiryTime)) : -1;
}

void NewbieOfferLobby::OnExpired() {
  Hide();
  // Hiding affects this button alone; the event tells other listeners that the offer is over.
  Raise("hide-newbie-offer");
}

void NewbieOfferLobby::OnClick() {
  const auto& offer = CurrentUser().newbieOffer;
  if (offer) {
    Click();
    modals::OpenNewbieOfferModal(offer->coins, offer->gems, offer->chestType, offer->diceId,
                                 offer->packageId, false);
  }
}

}  // namespace game
