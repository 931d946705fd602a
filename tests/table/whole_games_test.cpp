// Whole games between the real client and the real server, without a finger and without a display.
#include <gmock/gmock.h>

#include "server/chance.h"
#include "server/levels.h"
#include "tests/support/game/served_table.h"

namespace game {
namespace {

using rules::GameMode;
using rules::GameState;
using rules::GameType;
using rules::RoomType;

// One parameter of the suite: a game and the room it is played in. Opponents and seeds are varied
// inside the test.
struct Kind {
  GameType type;
  RoomType room;
};
constexpr Kind kKinds[] = {
    {GameType::Ludo, RoomType::Classic},    {GameType::Ludo, RoomType::Quick},
    {GameType::Ludo, RoomType::Master},     {GameType::Ludo, RoomType::Arrow},
    {GameType::Ludo, RoomType::QuickArrow}, {GameType::Ludo, RoomType::QuickClassic},
    {GameType::Vesko, RoomType::Classic},   {GameType::Vesko, RoomType::Quick},
    {GameType::Vesko, RoomType::VeskoLong}, {GameType::SnakeAndLadder, RoomType::Classic},
};

class WholeGames : public ServedTable, public testing::WithParamInterface<Kind> {
 protected:
  // The server's seed mixes in the mode, so the same seed deals differently for two and for four:
  // with a mode of 1, seed 2 becomes 21.
  void Start(GameMode mode, uint32_t seed) {
    server::Chance().Seed(seed * 10 + static_cast<uint32_t>(mode));
    game.world.random.Seed(seed);
    // Wins fill the vault from the fourth level on, unless it is full.
    Me().xp = account->user.xp = server::LevelStart(seed == 3 ? 3 : 4);
    Me().vaultLevel = account->user.vaultLevel = 1;
    Me().vaultCoins = account->user.vaultCoins = seed == 2 ? 50'000 : 0;
    Join({.gameMode = mode,
          .gameType = GetParam().type,
          .roomType = GetParam().room,
          .roomCost = 500});
  }
  bool IsOver() const { return games.gameState == GameState::Over; }
};

TEST_P(WholeGames, EndAlikeOnBothSides) {
  for (GameMode mode : {GameMode::OneVsOne, GameMode::FourPlayer}) {
    // This game is played here against one opponent only.
    if (GetParam().type == GameType::SnakeAndLadder && mode != GameMode::OneVsOne) continue;
    for (uint32_t seed = 1; seed <= 3; ++seed) {
      SCOPED_TRACE(testing::Message() << "mode " << int(mode) << ", seed " << seed);
      // Of the three seeds only 2 takes moves back; races are on for 2 and 3. Seed 1 is the plain
      // game.
      board.undoEvery = seed % 2 == 0 ? 4 : 0;
      board.races = seed > 1;
      Start(mode, seed);
      ASSERT_TRUE(Wait([&] { return IsOver(); })) << "it stands still";
      EXPECT_EQ(Me().gold, account->user.coins)
          << "rank " << games.LastRank << ", won " << games.lastEarning;
      EXPECT_EQ(Me().vaultCoins, account->user.vaultCoins) << "rank " << games.LastRank;
      // Leaves the finished table, so that the next Start joins from the lobby.
      games.MoveToLobby();
      Pass(1);
    }
  }
}

// GoogleTest wants names that are unique and made of letters, digits and underscores, so the enums
// go in as numbers.
std::string NameOf(const testing::TestParamInfo<Kind>& info) {
  return "Game" + std::to_string(int(info.param.type)) + "Room" +
         std::to_string(int(info.param.room));
}
INSTANTIATE_TEST_SUITE_P(All, WholeGames, testing::ValuesIn(kKinds), NameOf);

}  // namespace
}  // namespace game
