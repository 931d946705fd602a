/*
 * Ties each screen that shows a time to the server's own reckoning of that time. The constructor
 * fills two tables from the same set of functions: clockworks_ says which widgets must show which
 * times, and screens says how to open a screen and which times change it. LookAround and the tests
 * open a screen, let it settle and call CheckTimes, which compares the widgets with the first
 * table. The functions compute their times from the clock and the account at each call, so nothing
 * here has to be kept up to date.
 */
#include "tests/days/screens.h"

#include <algorithm>

#include "account/user_manager.h"
#include "clubs/feed/club_activity_sub_page.h"
#include "competitions/modals.h"
#include "competitions/special/special_event.h"
#include "economy/modals.h"
#include "economy/offers/offer_lobby.h"
#include "economy/store_type.h"
#include "examples/special_event.h"
#include "lobby/table_manager.h"
#include "server/competitions.h"
#include "server/lb_events.h"
#include "server/season.h"

namespace game {
namespace {

constexpr double kDay = 24 * kHour;

// Only for use while the lobby is the scene, as the pointer is followed at once.
TableManager& Lobby() { return *TableManager::InScene(); }

}  // namespace

// The smallest time above zero: {0, 50, 20} gives 20. Zeros stand for what does not run and are
// passed over, so {0, 0} gives 0.
double LifeOnScreens::Screen::Next() const {
  double next = 0;
  for (double left : truth()) {
    if (left > 0 && (next == 0 || left < next)) next = left;
  }
  return next;
}

LifeOnScreens::LifeOnScreens() {
  // These hold this object rather than a value, so each call tells the time left at that moment,
  // also long after the constructor has run.
  auto week = [this] { return Week(); };
  auto vault = [this] { return Vault(); };
  auto bets = [this] { return BigBets(); };
  auto events = [this] { return LbEvents(); };
  auto tournament = [this] { return Tournament(); };
  auto special = [this] { return SpecialEvent(); };
  auto welcome = [this] { return Welcome(); };
  auto sale = [this] { return Sale(); };
  auto festive = [this] { return FestiveSale(); };
  auto quests = [this] { return std::vector{Left(Account().questsUntil)}; };
  auto bonus = [this] { return std::vector{Left(Account().bonusTime)}; };
  auto films = [this] { return std::vector{Left(Account().adsUntil)}; };
  auto rewards = [this] {
    return std::vector{Left(Account().bonusTime), Left(Account().adsUntil)};
  };
  auto request = [this] { return std::vector{Left(Account().clubRequestTime)}; };
  auto boost = [this] { return std::vector{Left(Account().boostUntil)}; };

  // Several widgets can share one truth, and a widget with two times, such as RewardsPageCard,
  // gets both in one list. A new widget with a countdown belongs in the row of the time that it
  // shows.
  clockworks_ = {
      {{"LeagueLobbyTile", "LeagueLobby", "ClubLeagueLobbyTile", "ClubLeagueLobby",
        "ClubLeagueSubPage"},
       week},
      {{"VaultModal"}, vault},
      {{"BigBetTile", "BigBetNode"}, bets},
      {{"LbEventTile", "LbEventItem"}, events},
      {{"TournamentTimer"}, tournament},
      {{"KTMWidget", "KTMGameModal", "KTMRewardModal", "KTMTeaserModal", "KTMAmmoSale",
        "KTMRPPurchase"},
       special},
      {{"NewbieOfferLobby"}, welcome},
      {{"SaleLobby", "SaleModal"}, sale},
      {{"RamadanSaleLobby", "RamadanSaleModal"}, festive},
      {{"QuestModal"}, quests},
      // Those tell no time while something can be had, or a result is shown.
      {{"LeagueModal", "LeagueLayer"}, week, true},
      {{"NewbieOfferModal"}, welcome, true},
      {{"VaultLobbyTile"}, vault, true},
      {{"StoreModalNew"}, bets, true},
      {{"MagicChestLayer", "MagicChestBtn", "PickCardLayer", "PickCardsBtn"}, bonus, true},
      {{"RewardsPageCard"}, rewards, true},
      {{"RewardedAdsLayer"}, films, true},
      {{"AskPopup"}, request, true},
      {{"XpBoosterHud"}, boost, true},
  };

  auto openEvent = [this](const char* screen) {
    return [this, screen] {
      examples::LoadEventTexts();
      // Looked up at each call, because the account can move on to another event during the wait
      // below; the screen then opens for the one that is current at the end of it.
      auto id = [this] { return Account().user.specialEventData.begin()->first; };
      // One may just have ended here, before the next is known.
      PassUntil([&] { return FindSpecialEvent(id()); });
      examples::OpenEventScreen(screen, id());
    };
  };
  // In the order in which offers come.
  screens = {
      {"welcome offer",
       [] {
         // Read when the screen is opened, not when the table is built. Without an offer nothing
         // opens.
         const auto& offer = CurrentUser().newbieOffer;
         if (!offer) return;
         modals::OpenNewbieOfferModal(offer->coins, offer->gems, offer->chestType, offer->diceId,
                                      offer->packageId, false);
       },
       welcome},
      {"sale",
       [] {
         if (const auto& offer = CurrentUser().saleOffer) modals::OpenSaleModal(*offer, false);
       },
       sale},
      {"home", [] {}, boost},
      {"club league", [] { Lobby().OpenClub(true); }, week},
      {"club's requests",
       [this] {
         // The club's page needs the two seconds to bring up its feed, which holds the button for
         // asking. Without a feed nothing is tapped.
         Lobby().OpenClub(false);
         Pass(2);
         auto* feed = phone->world.Find<ClubActivitySubPage>();
         if (feed) feed->OnClickAskBtn();
       },
       request},
      {"leaderboard events", [] { Lobby().OpenEventsPage(false); }, events},
      {"tournament", [] { Lobby().OpenEventsPage(false); }, tournament},
      {"rewards", [] { Lobby().OpenRewardsPage(); }, rewards},
      {"league", [] { modals::OpenLeagueModal(); }, week},
      {"league in the lobby", [] { modals::OpenLeague(); }, week},
      {"big bet", [] { modals::OpenBigBetModal(); }, bets},
      {"big bet's store", [] { modals::OpenStoreModal(StoreType::BigBet, 0, true); }, bets},
      {"vault", [] { modals::OpenVault(); }, vault},
      {"quests", [] { modals::OpenQuestModal(); }, quests},
      {"magic chest", [] { modals::OpenMagicChestLayer(); }, bonus},
      {"cards", [] { modals::OpenPickCardLayer(); }, bonus},
      {"films", [] { modals::OpenRewardedAdsLayer(); }, films},
      {"special event", openEvent("KTMRewardModal"), special},
      {"cannon", openEvent("KTMGameModal"), special},
      {"ammunition", openEvent("KTMAmmoSale"), special},
      {"festive sale",
       [] {
         const auto& offer = CurrentUser().ramadanSaleOffer;
         if (offer) modals::OpenRamadanSaleModal(offer->coins, offer->gems, offer->diceID, false);
       },
       festive},
  };
}

// --- What the server says ---

std::vector<double> LifeOnScreens::Week() {
  return {server::SeasonAt(clock, 7 * kDay).SecondsLeft()};
}

std::vector<double> LifeOnScreens::Vault() {
  int64_t end = Account().shop.vaultUntil;
  // Once the vault's time is over, the wait for the next one counts, which ends 12 hours after it.
  // Two hours after the end that makes 10 hours, or 36,000 seconds.
  return {Left(end) > 0 ? Left(end) : Left(end + 12 * 3600)};
}

std::vector<double> LifeOnScreens::Tournament() {
  // An empty payload that the server fills as it would for a player. A start still to come goes
  // first; when it is 0, the time to the end counts.
  wire::UserPayload now;
  server::SetTournamentTimes(clock, now);
  return {double(now.tournStartTimeLeft ? now.tournStartTimeLeft : now.tournEndTimeLeft)};
}

std::vector<double> LifeOnScreens::BigBets() {
  std::vector<double> left;
  for (const auto& room : server::BigBets(clock)) {
    const wire::BigBetTime& time = *room->time;
    // Before the start the time until then counts, afterwards the time left to play. Each room
    // adds one entry, so the list is as long as the server's.
    left.push_back(time.startDuration > 0 ? time.startDuration : time.playDuration);
  }
  return left;
}

std::vector<double> LifeOnScreens::LbEvents() {
  std::vector<double> left;
  for (const auto& [id, event] : server::LbEventsFor(server, Account()).events) {
    const wire::LbTime& time = *event->time;
    left.push_back(time.startDuration > 0 ? time.startDuration : time.playDuration);
  }
  return left;
}

std::vector<double> LifeOnScreens::SpecialEvent() {
  server::Season season = server::SeasonAt(clock, 4 * kDay);
  // Each round of four days begins with a pause of four hours. One hour into it the result is 3
  // hours, until the start; five hours into it start is -1 hour, and the 91 hours to the end of
  // the round count.
  double start = season.start + 4 * kHour - season.now;
  return {start > 0 ? start : season.SecondsLeft()};
}

std::vector<double> LifeOnScreens::Welcome() { return {Left(Account().shop.welcomeUntil)}; }

std::vector<double> LifeOnScreens::Sale() {
  // RenewShop works on a copy, so that merely asking for the offer does not write a new one into
  // the player's account. No sale gives 0, which Next passes over.
  server::Player now = Account();
  RenewShop(server, now);
  const auto& sale = now.user.saleOffer;
  return {sale ? double(sale->duration) : 0};
}

std::vector<double> LifeOnScreens::FestiveSale() {
  server::Player now = Account();
  RenewShop(server, now);
  const auto& sale = now.user.ramadanSaleOffer;
  return {sale ? double(sale->duration) : 0};
}

// --- What is on the screen ---

void LifeOnScreens::GoHome() {
  CloseDialogs();
  Lobby().OpenHome();
  Pass(1);
}

void LifeOnScreens::CheckTimes(const std::string& when) {
  // What has ended at the server ends here as much later as the time left was on its way, up to
  // frames of StayOpen, and then the server is asked what comes next.
  constexpr double kLatest = 5;
  // Looks every half second and is content with the first agreement, so a short delay passes but a
  // lasting difference does not.
  for (double end = clock.Now() + kLatest; clock.Now() < end; Pass(0.5)) {
    if (WrongCountdowns(clockworks_).empty()) return;
  }
  // Asked once more after the last wait, so that the message and the picture tell of the same
  // moment.
  std::string wrong = WrongCountdowns(clockworks_);
  if (wrong.empty()) return;
  ADD_FAILURE() << when << ": " << wrong;
  KeepPicture(when);
}

void LifeOnScreens::CheckOffers(const std::string& when) {
  auto& world = phone->world;
  // Fails both ways: when a running offer lacks its button, and when a button outlives its offer.
  // These three lists have exactly one entry, so [0] is there.
  EXPECT_EQ(world.Find<NewbieOfferLobby>() != nullptr, Welcome()[0] > 0) << when;
  EXPECT_EQ(world.Find<SaleLobby>() != nullptr, Sale()[0] > 0) << when;
  EXPECT_EQ(world.Find<RamadanSaleLobby>() != nullptr, FestiveSale()[0] > 0) << when;
}

void LifeOnScreens::LookAround(const std::string& when) {
  // Offers have their buttons in the lobby, so the way home comes before CheckOffers, and again
  // after each screen so that the next opens from the same place.
  GoHome();
  CheckOffers(when);
  for (const Screen& screen : screens) {
    screen.open();
    Pass(1.5);
    CheckTimes(when + ", " + screen.name);
    GoHome();
  }
}

}  // namespace game
