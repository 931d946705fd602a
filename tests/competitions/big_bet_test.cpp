#include "wire/competitions/big_bet.h"
#include "account/config_manager.h"
#include "competitions/modals.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "table/game_manager.h"
#include "tests/support/game/player.h"

namespace game {
namespace {

using BigBet = LoggedIn;

TEST_F(BigBet, ItsPriceBuysAGameOfIt) {
  wire::BigBetInfo tier{.id = "tier-1",
                        .gameMode = wire::GameMode::OneVsOne,
                        .roomType = wire::RoomType::Classic,
                        .roomCost = 5'000,
                        .time = wire::BigBetTime{.playDuration = 3600}};
  The<ConfigManager>().UpdateBigBetConfig({tier});
  YRPlayerPrefs::SetBool(Prefs::BigBetGame, true);  // else its store comes first
  const auto& started = The<GameManager>().gameConfiguration;
  for (int gold : {4'999, 5'000}) {
    Me().gold = gold;
    modals::OpenBigBetModal();
    game.Run(1);
    game.Tap("playBtn");
    EXPECT_EQ(bool(started), gold == 5'000);
    Modals().Reload();
  }
  ASSERT_TRUE(started);
  EXPECT_EQ(started->bigBetId, "tier-1");
}

}  // namespace
}  // namespace game
