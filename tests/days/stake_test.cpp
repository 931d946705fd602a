#include <gtest/gtest.h>

#include "table/game_manager.h"
#include "tests/days/belongings.h"
#include "tests/days/busy_life.h"

namespace game {
namespace {

// The server has seated the player, but the phone never heard of it, and is back in the lobby.
TEST(Stake, IsNotTakenForATableThatThePhoneDoesNotKnow) {
  for (auto match : {wire::MatchType::None, wire::MatchType::Tournament}) {
    BusyLife life;
    life.Begin();
    life.Enrich();
    int64_t coins = life.Account().user.coins;
    life.delay = 1;
    The<GameManager>().Init({.gameMode = wire::GameMode::OneVsOne,
                             .gameType = wire::GameType::Ludo,
                             .roomType = wire::RoomType::Classic,
                             .matchType = match,
                             .roomCost = 500,
                             .isRemoteGame = true});
    auto& guest = life.server.tables.GuestOf(life.Account());
    life.PassUntil([&] { return guest.room || guest.tournament; });
    life.delay = 0.03;
    life.CloseGame();
    life.OpenGame();
    life.Pass(60);
    EXPECT_TRUE(life.IsInLobby());
    EXPECT_EQ(life.Account().user.coins, coins);
    EXPECT_EQ(WrongBelongings(life.Account().user), "");
  }
}

}  // namespace
}  // namespace game
