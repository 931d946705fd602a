#include <gtest/gtest.h>

#include "table/game_manager.h"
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
    rules::GameConfiguration game = GameFor(wire::GameMode::OneVsOne, wire::RoomType::Classic);
    game.matchType = match;
    The<GameManager>().Init(game);
    auto& guest = life.server.tables.GuestOf(life.Account());
    life.PassUntil([&] { return guest.room || guest.tournament; });
    life.delay = 0.03;
    life.CloseGame();
    life.OpenGame();
    life.Pass(60);
    EXPECT_TRUE(life.IsInLobby());
    EXPECT_EQ(life.Account().user.coins, coins);
    EXPECT_EQ(life.WrongBelongings(), "");
  }
}

// On a slow line the lobby still asks whether the last game goes on when the player has started the
// next one.
TEST(Stake, IsTakenForTheTableWhereThePhoneIs) {
  for (double away : {2, 3000}) {
    BusyLife life;
    life.Begin();
    life.Enrich();
    auto& guest = life.server.tables.GuestOf(life.Account());
    auto isPlaying = [] { return The<GameManager>().gameState == wire::GameState::Active; };
    The<GameManager>().Init(GameFor(wire::GameMode::OneVsOne, wire::RoomType::Classic));
    life.PassUntil(isPlaying);
    life.CloseGame();
    life.clock.Pass(away);
    life.delay = 1;
    life.OpenGame();
    ASSERT_TRUE(life.IsInLobby());
    The<GameManager>().Init(GameFor(wire::GameMode::OneVsOne, wire::RoomType::Quick));
    life.PassUntil([&] { return isPlaying() && guest.room; });
    EXPECT_EQ(The<GameManager>().gameData->roomId, guest.room->Kind().roomId) << away;
  }
}

}  // namespace
}  // namespace game
