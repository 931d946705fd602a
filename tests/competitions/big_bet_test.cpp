/*
 * Checks the big bet modal against two tiers set up by the fixture, one at 5,000 and one at
 * 40,000. Each test opens the modal, lets the game run and then taps or reads by name. The
 * purchase test judges success by the game configuration that the tap leaves behind.
 */
#include "wire/competitions/big_bet.h"
#include "account/config_manager.h"
#include "competitions/modals.h"
#include "engine/label.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "table/game_manager.h"
#include "tests/support/game/player.h"

namespace game {
namespace {

class BigBet : public LoggedIn {
 protected:
  BigBet() {
    wire::BigBetInfo tier{.id = "tier-1",
                          .gameMode = wire::GameMode::OneVsOne,
                          .roomType = wire::RoomType::Classic,
                          .roomCost = 5'000,
                          .time = wire::BigBetTime{.playDuration = 3600}};
    wire::BigBetInfo dearer = tier;
    dearer.roomType = wire::RoomType::Quick;
    dearer.roomCost = 40'000;
    The<ConfigManager>().UpdateBigBetConfig({tier, dearer});
    YRPlayerPrefs::SetBool(Prefs::BigBetGame, true);  // else its store comes first
  }
};

TEST_F(BigBet, ItsPriceBuysAGameOfIt) {
  const auto& started = The<GameManager>().gameConfiguration;
  // One coin short comes first: the configuration must still be empty then, and a game started by
  // 5,000 would hide that.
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

TEST_F(BigBet, EachTierShowsItsPrize) {
  modals::OpenBigBetModal();
  game.Run(1);
  // The prize is twice the tier's cost: 5,000 gives 10K, 40,000 gives 80K.
  EXPECT_EQ(game.Get<Label>("goldReward").GetText(), "10K");
  game.Tap("Quick");
  EXPECT_EQ(game.Get<Label>("goldReward").GetText(), "80K");
}

}  // namespace
}  // namespace game
