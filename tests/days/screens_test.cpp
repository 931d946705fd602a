/*
 * Lets time run out under the player's eyes and checks that the screens follow the server. The
 * first test takes each screen to within a minute of its next change, opens it and crosses that
 * moment, awake or asleep; the second follows the festive sale through a purchase into the next
 * year.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "account/user_manager.h"
#include "economy/games/pick_card_layer.h"
#include "net/network.h"
#include "tests/days/screens.h"
#include "wire/social/club_directory.h"

namespace game {
namespace {

// So that every countdown has something to count.
void UseAll(LifeOnScreens& life) {
  server::Player& me = life.Account();
  me.user.adNum = 6;
  me.user.cards = 0;
  me.user.gameStat.Make().gamesPlayed = 5;
  // Only what has run out is started again, so a time that still runs keeps its end.
  if (life.clock.SecondsUntil(me.boostUntil) == 0) me.Boost(life.clock, 2 * 3600);
  if (life.clock.SecondsUntil(me.clubRequestTime) == 0) {
    me.clubRequestTime = life.clock.UnixSeconds() + me.user.ClubReqTimer;
  }
  AskForCard(false);
  life.Pass(1);
}

class Screens : public testing::TestWithParam<bool> {};

// The time of each screen runs out while it is open: a player looks on, or the phone sleeps.
TEST_P(Screens, GoOnWhenTheirTimeRunsOut) {
  LifeOnScreens life;
  life.OpenGame();
  life.Pass(5);
  life.GoHome();
  Network::Send("us", "CG", wire::ClubGet{.name = "Our club"});
  for (const LifeOnScreens::Screen& screen : life.screens) {
    SCOPED_TRACE(screen.name);
    UseAll(life);
    while (screen.Next() == 0) life.Sleep(24 * kHour);
    // With 1,000 s left it sleeps 940, and the steps up to the check use some seven more, so about
    // 53 remain. With less than 70 left it sleeps 10.
    life.Sleep(std::max(screen.Next() - 60, 10.0));
    life.Pass(5);
    life.GoHome();
    screen.open();
    life.Pass(1);
    life.CheckTimes("before");
    double left = screen.Next();
    EXPECT_GT(left, 0);
    EXPECT_LT(left, 60);
    if (GetParam()) {
      life.Sleep(left + 10);
      life.Pass(5);
    } else {
      life.Pass(left + 10);
    }
    life.CheckTimes("after");
    life.GoHome();
    life.CheckOffers("after");
  }
}

INSTANTIATE_TEST_SUITE_P(InBothWays, Screens, testing::Bool(),
                         [](const auto& each) { return each.param ? "Asleep" : "Open"; });

TEST(FestiveSale, IsOfferedAgainNextYear) {
  LifeOnScreens life;
  life.clock.start += 26 * 24 * kHour;
  life.OpenGame();
  // A moment long past, so the welcome offer is over.
  life.Account().shop.welcomeUntil = 1;
  life.Sleep(60);
  life.Pass(5);
  life.GoHome();
  life.CheckOffers("this year");
  life.Buy("crescent_sale_1");
  // The sleeps add up to 354 days, about a lunar year.
  for (double days : {1, 353}) {
    life.Sleep(days * 24 * kHour);
    life.Pass(5);
    life.GoHome();
    life.CheckOffers("after " + std::to_string(days) + " days");
  }
  // CheckOffers is also content when neither side has an offer, so its presence is asked for here.
  EXPECT_TRUE(CurrentUser().ramadanSaleOffer);
}

}  // namespace
}  // namespace game
