#include <gmock/gmock.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <map>
#include <random>
#include <set>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "competitions/league_manager.h"
#include "economy/games/pick_card_layer.h"
#include "economy/quest_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/network.h"
#include "server/chance.h"
#include "server/competitions.h"
#include "table/game_manager.h"
#include "tests/days/belongings.h"
#include "tests/days/screens.h"
#include "wire/competitions/special_event.h"
#include "wire/economy/spin.h"
#include "wire/social/club_directory.h"

// A player's first weeks, two visits a day. In between the game is closed, or the phone sleeps, or
// the game stays open, and the phone's clock may be set wrong. After each visit both sides must
// agree on all that the player owns and on every time, and nothing may have come twice or not at
// all.
//
// DAYS=30 SEED=2 build/days_test plays a month.
namespace game {
namespace {

class Month : public testing::Test, public LifeOnScreens {
 protected:
  Month() { server::Chance().Seed(static_cast<uint64_t>(seed)); }

  int Any(int count) { return std::uniform_int_distribution(0, count - 1)(chance_); }

  // A member of a club from the first day on, who needs no lesson about chests.
  void Begin() {
    OpenGame();
    Pass(5);
    GoHome();
    Network::Send("us", "CG", wire::ClubGet{.name = "Our club"});
    YRPlayerPrefs::SetBool(Prefs::KillChestTutorialShown, true);
    Pass(2);
  }

  // --- Until the next visit ---

  void Pause(int visit) {
    constexpr double kWrongClocks[] = {0, 0.2 * kHour, -5 * kHour, 26 * kHour};
    if (Any(3) == 0) phoneIsAhead = kWrongClocks[Any(4)];
    // Sometimes a bit earlier than the day before.
    double pause = 12 * kHour + (visit % 4 - 1.5) * 900;
    switch (Any(3)) {
      case 0:
        CloseGame();
        clock.Pass(pause);
        return OpenGame();
      case 1:
        return Sleep(pause);
      default:
        StayOpen(pause);
    }
  }
  // Whatever was won is shown, but nothing twice, and no more than one offer.
  void ExpectFewDialogs(const std::vector<std::string>& dialogs) {
    std::set<std::string> different(dialogs.begin(), dialogs.end());
    EXPECT_EQ(different.size(), dialogs.size()) << testing::PrintToString(dialogs);
    auto isOffer = [](const std::string& dialog) {
      return dialog.find("Offer") != dialog.npos || dialog.find("Sale") != dialog.npos;
    };
    EXPECT_LE(std::ranges::count_if(dialogs, isOffer), 1) << testing::PrintToString(dialogs);
    for (const std::string& dialog : dialogs) ++dialogs_[dialog];
  }

  // --- What there is to take and to play for ---

  void Collect() {
    const UserData& me = CurrentUser();
    if (me.dailyBonusTime <= 0) AskForCard(false);
    while (!me.spins.empty()) {
      Network::Send("us", "US", wire::UseSpin{.info = me.spins[0]});
      ++spinsUsed;
      Pass(0.5);
    }
    auto& [event, progress] = *CurrentUser().specialEventData.begin();
    for (int shot = 0; shot < 5 && progress->primaryAmmo > shot; ++shot) {
      Network::Send("us", "SEH", wire::SpecialEventHit{.angle = 90.0f * shot, .eventID = event});
    }
    auto events = The<ConfigManager>().GetSortedLbEvent();
    if (me.lbEventId.empty() && !events.empty()) {
      Network::Send("us", "LJ", wire::Text(events.front().first));
    }
    Pass(2);
    GoHome();
  }

  rules::GameConfiguration AnyGame() {
    const UserData& me = CurrentUser();
    rules::GameConfiguration game{.gameMode = wire::GameMode::OneVsOne,
                                  .gameType = wire::GameType::Ludo,
                                  .roomType = wire::RoomType::Classic,
                                  .roomCost = me.gold > 20'000 ? 2'000 : 100,
                                  .isRemoteGame = true};
    int kind = Any(4);
    if (kind == 0) game.gameMode = wire::GameMode::FourPlayer;
    if (kind == 1 && me.lbEventInfo && me.lbEventInfo->time->playDuration > 1200)
      return GameOfEvent();
    if (kind == 2) {
      for (const auto& bet : The<ConfigManager>().GetBigBetConfig()) {
        bool isOpen = bet->time->startDuration == 0 && bet->time->playDuration > 60;
        if (!isOpen || me.gold < 2 * bet->roomCost) continue;
        game.gameMode = bet->gameMode;
        game.roomType = bet->roomType;
        game.bigBetId = bet->id;
        game.roomCost = bet->roomCost;
      }
    }
    return game;
  }
  void Play() {
    rules::GameConfiguration game = AnyGame();
    int64_t before = CurrentUser().gold;
    PlayGame(game, Any(2) == 0);
    if (testing::Test::HasFatalFailure()) return;
    Pass(3);
    int rank = The<GameManager>().LastRank;
    ++ranks_[rank];
    bigBets_ += !game.bigBetId.empty();
    // Nothing but the stake and the prize; in the lobby something may be given already.
    GoHome();
    EXPECT_GE(CurrentUser().gold, before - game.roomCost + game.WinAmount(rank)) << rank;
    ExpectSame("after a game");
  }

  void GoShopping() {
    const UserData& me = CurrentUser();
    std::vector<std::string> wanted = {"coins_1", "xp_boost_1", "big_bet_1"};
    if (me.newbieOffer) wanted = {std::string(me.newbieOffer->packageId)};
    if (me.saleOffer) {
      bool isWinter = me.saleOffer->saleType == wire::SaleType::XmasSale;
      wanted = {isWinter ? "winter_sale_2" : "new_year_sale_2"};
    }
    if (me.ramadanSaleOffer) wanted = {"crescent_sale_1"};
    std::string product = wanted[size_t(Any(int(wanted.size())))];
    auto bought = [&] {
      const UserData& now = CurrentUser();
      return product == "xp_boost_1" ? int64_t(now.xpBoostTime) : now.gold;
    };
    int64_t before = bought();
    Buy(product);
    GoHome();
    EXPECT_GT(bought(), before) << product;
    ExpectSame("after buying " + product);
  }

  // --- What both sides know ---

  struct Time {
    const char* what;
    double mine, theirs;
    bool IsWrong() const { return std::abs(mine - theirs) > 3; }
  };
  std::vector<Time> Times() {
    const UserData& mine = CurrentUser();
    auto left = [&](int64_t unixTime) { return double(clock.SecondsUntil(unixTime)); };
    wire::UserPayload now;
    server::SetTournamentTimes(clock, now);
    std::vector<Time> times = {
        {"quests", The<QuestManager>().GetTimeLeft(), left(Account().questsUntil)},
        {"free chest", mine.dailyBonusTime, left(Account().bonusTime)},
        {"booster", mine.xpBoostTime, left(Account().boostUntil)},
        {"vault", mine.vaultTimeLeft, left(Account().shop.vaultUntil)},
        {"tournament's start", mine.tournStartTimeLeft, double(now.tournStartTimeLeft)},
        {"tournament's end", mine.tournEndTimeLeft, double(now.tournEndTimeLeft)}};
    // When their time ends, the server counts them anew with the next one.
    double films = left(Account().adsUntil);
    if (films > 0) times.push_back({"films", mine.adRewardTimeLeft, films});
    return times;
  }
  void ExpectSame(const std::string& when) {
    SCOPED_TRACE(when);
    // What has ended at the server can end here a moment later.
    bool isWrong = !WrongBelongings(Account().user).empty();
    if (isWrong || std::ranges::any_of(Times(), &Time::IsWrong)) Pass(5);
    EXPECT_EQ(WrongBelongings(Account().user), "");
    for (const Time& time : Times()) {
      EXPECT_FALSE(time.IsWrong()) << time.what << " " << time.mine << " " << time.theirs;
    }
  }

  const int days = Given("DAYS", 4), seed = Given("SEED", 1);
  size_t spinsUsed = 0;
  std::map<std::string, int> dialogs_;
  std::map<int, int> ranks_;
  int bigBets_ = 0;

 private:
  std::mt19937 chance_{static_cast<unsigned>(seed)};
};

TEST_F(Month, BothSidesAgreeAfterEveryPause) {
  Begin();
  size_t spins = Account().user.spins.size();
  for (int visit = 1; visit <= 2 * days && !HasFailure(); ++visit) {
    SCOPED_TRACE("visit " + std::to_string(visit));
    Pause(visit);
    Pass(5);
    ExpectFewDialogs(CloseDialogs());
    ExpectSame("on arrival");
    LookAround("visit " + std::to_string(visit));
    Collect();
    ExpectSame("after collecting");
    for (int game = Any(3); game > 0 && !HasFailure(); --game) Play();
    if (Any(4) == 0) GoShopping();
  }
  // One a day, or a bit more for who always looks.
  size_t brought = Account().user.spins.size() + spinsUsed - spins;
  EXPECT_GE(brought, size_t(days));
  EXPECT_LE(brought, size_t(days) * 24 * 3600 / server::kDailyPause + 1);
  EXPECT_FALSE(Account().lastEvent.empty()) << "an event was played to its end";
  EXPECT_NE(Account().league.lastSeason, 0) << "a season was over";
  if (!std::getenv("DAYS")) return;
  std::cout << "ranks " << testing::PrintToString(ranks_) << ", " << bigBets_ << " big bets, "
            << CurrentUser().gold << " coins\n"
            << testing::PrintToString(dialogs_) << "\n";
}

TEST_F(Month, WhoWasAwayHearsOfTheResultsFirst) {
  Begin();
  for (int away : {8, 16, 30}) {
    SCOPED_TRACE(std::to_string(away) + " days");
    Collect();
    Play();
    CloseGame();
    clock.Pass(away * 24 * kHour);
    OpenGame();
    Pass(5);
    std::vector<std::string> dialogs = CloseDialogs();
    ExpectFewDialogs(dialogs);
    ASSERT_FALSE(dialogs.empty());
    EXPECT_EQ(dialogs[0], "LeagueModal(Clone)");
    for (size_t i = 0; i + 1 < dialogs.size(); ++i) {
      EXPECT_EQ(dialogs[i].find("Sale"), std::string::npos) << testing::PrintToString(dialogs);
    }
  }
}

}  // namespace
}  // namespace game
