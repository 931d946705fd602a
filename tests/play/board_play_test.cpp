/*
 * Loads board scenes from XML into a harness and drives the table they contain, from whole games
 * down to single moves, gifts and lit pawns. The tests follow one order: open the scene, take the
 * table from its PlayedScene, call Create with a configuration, then Start. After that they tap or
 * call the board directly, let time run, and look at the scene or the table's result. Two of them
 * clear the game data while something is still pending, and go on running.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "account/config_manager.h"
#include "foundation/asset_manager.h"
#include "play/board/board_geometry.h"
#include "play/board/dice.h"
#include "play/board/player_handler.h"
#include "play/board/token_handler.h"
#include "tests/support/game/served_bundles.h"
#include "tests/table/played_table.h"
#include "wire/economy/reward_config.h"

namespace {

using rules::GameMode;
using rules::GameType;
using rules::PlayerType;
using rules::RoomType;
using tests::PlayedScene;

// A static object, so it is built before any test runs; the scenes below use PlayedScene as an XML
// tag.
const engine::Components<PlayedScene> components;

struct Game {
  const char* board;
  GameType type;
  RoomType room;
  int players;
};

// Every roll, move and capture ends by handing the turn on: a step that forgets it stops the game.
TEST(BoardPlay, PlaysWholeGamesByTaps) {
  const Game games[] = {{"Ludo/LudoBoard", GameType::Ludo, RoomType::Classic, 4},
                        {"Ludo/LudoBoard", GameType::Ludo, RoomType::Master, 2},
                        {"Ludo/LudoBoard", GameType::Ludo, RoomType::Arrow, 3},
                        {"Vesko/VeskoBoard", GameType::Vesko, RoomType::Quick, 4},
                        {"Vesko/VeskoBoard", GameType::Vesko, RoomType::VeskoLong, 2},
                        {"Ludo/SnakeBoard", GameType::SnakeAndLadder, RoomType::Classic, 2}};
  for (const Game& played : games) {
    // Each game is played with two seeds, and the seed is part of the trace so that a failing run
    // can be repeated.
    for (uint64_t seed : {1, 2}) {
      SCOPED_TRACE(std::string(played.board) + ", room " + std::to_string(int(played.room)) +
                   ", seed " + std::to_string(seed));
      tests::Harness game({.screen = {800, 1280}, .seed = seed});
      engine::Object& scene = game.OpenXml("<PlayedScene fill='true'><Include src='" +
                                           std::string(played.board) + "'/></PlayedScene>");
      tests::PlayedTable& table = scene.Get<PlayedScene>()->table;
      rules::GameConfiguration config;
      // The game for three also takes the mode for four; playerCount carries the real number.
      config.gameMode = played.players == 2 ? GameMode::OneVsOne : GameMode::FourPlayer;
      config.gameType = played.type;
      config.roomType = played.room;
      config.playerCount = played.players;
      table.Create(config);
      table.Start(PlayerType::Self, PlayerType::Self);
      // Counts simulated seconds since something last happened. A successful tap sets it to zero,
      // and a round without one adds 0.1. Past 4 seconds the table is asked to serve the turn,
      // which also resets the count if it works. At 10 seconds the game is taken as stuck: the
      // loop ends without a result and the check below names the seat that waits. A long game is
      // therefore no failure as long as it keeps moving.
      float quiet = 0;
      while (!table.result && quiet < 10) {
        quiet = tests::TapSomething(game, scene) ? 0 : quiet + 0.1f;
        // Most animations have ended by now, and the others hold the turn.
        if (quiet > 4 && table.ServeTurn()) quiet = 0;
        game.Run(0.1f);
      }
      EXPECT_TRUE(table.result) << "seat " << table.gameData->activeIndex << " waits";
    }
  }
}

TEST(BoardPlay, EveryRideOfAMoveShowsItsFace) {
  tests::Harness game({.screen = {800, 1280}});
  engine::Object& scene =
      game.OpenXml("<PlayedScene fill='true'><Include src='Ludo/SnakeBoard'/></PlayedScene>");
  tests::PlayedTable& table = scene.Get<PlayedScene>()->table;
  table.Create({.gameMode = GameMode::OneVsOne, .gameType = GameType::SnakeAndLadder});
  table.Start(PlayerType::Self, PlayerType::Self);
  // From 70 the pawn steps to 71, climbs to 92, steps to 93 and slides down to 73, so a single
  // move holds both a ladder and a snake.
  const int path[] = {71, 92, 93, 73};
  const rules::Ride ladders[] = {{.end = 92, .start = 71}}, snakes[] = {{.end = 73, .start = 93}};
  rules::TokenData& pawn = *table.gameData->GetTokens()[0];
  table.snakeBoard->MoveToken(0, pawn, 4, 70, path, snakes, ladders);
  game.Run(2.6f);
  EXPECT_TRUE(game.IsShown("rideEmoji"));
}

// Two teams on one phone.
struct TeamBoard : testing::Test {
  TeamBoard() {
    table.Create({.gameMode = GameMode::Teamup, .gameType = GameType::Ludo, .teamup = true});
    table.Start(PlayerType::Self, PlayerType::Self);
  }

  // These three depend on each other in this order: the scene lives in the harness and the table
  // in the scene. All are ready before the constructor's body starts the game.
  tests::Harness game{{.screen = {800, 1280}}};
  engine::Object& scene =
      game.OpenXml("<PlayedScene fill='true'><Include src='Ludo/LudoBoard'/></PlayedScene>");
  tests::PlayedTable& table = scene.Get<PlayedScene>()->table;
};

TEST_F(TeamBoard, ShowsAtEverySeatWhoRollsForThePartner) {
  game.Run(0.5f);
  std::vector<game::PlayerHandler*> seats;
  scene.CollectInChildren(seats);
  EXPECT_EQ(seats.size(), 4u);
  for (game::PlayerHandler* seat : seats) {
    seat->ShowPartner();
    game.Run();
    engine::Object& badge = game.Find("diceSharing");
    float middle = (badge.ToWorld() * badge.LocalRect().Centre()).x;
    // The distance of the badge's centre from the middle plus half its width must stay below 400,
    // half of the screen's 800, or the badge would be cut off at the side.
    EXPECT_LT(std::abs(middle) + badge.Size().x / 2, 400);
    badge.SetActive(false);
  }
}

TEST_F(TeamBoard, ShowsNobodyWithTheGiftOfWhoSatThereBefore) {
  scene.GetInChildren<game::PlayerHandler>()->ShowGift(engine::FindSprite("Sprites/ui/gift"));
  // Initialising again with the same players must keep the gift. Afterwards nothing but the ids
  // changes, so it is the id that tells a newcomer from whoever sat there before.
  table.gameBoard->Initialize();
  EXPECT_TRUE(game.IsShown("lastGift"));
  for (const auto& player : table.gameData->GetPlayers()) player->id = "next";
  table.gameBoard->Initialize();
  EXPECT_FALSE(game.IsShown("lastGift"));
}

TEST_F(TeamBoard, ShowsAPawnOnTheSquareThatItHasReached) {
  // Changes only the data, with no move played, so the board has to place the pawn from its
  // position when it is initialised.
  table.gameData->GetTokens()[0]->SetPosition(9, table.gameEngine->GetGoalEnd());
  table.gameBoard->Initialize();
  game::BoardGeometry geometry(GameType::Ludo, RoomType::Classic, 0);
  // The geometry counts in cells, so its places are multiplied by the width of one cell as it is
  // drawn.
  float square = scene.FindDeep("cells")->Size().x / float(geometry.CellsAcross());
  std::vector<game::TokenHandler*> pawns;
  scene.CollectInChildren(pawns);
  EXPECT_TRUE(std::ranges::any_of(pawns, [&](const game::TokenHandler* pawn) {
    return pawn->Owner().LocalPosition() == geometry.Place(9) * square;
  }));
}

// A tap on one that stayed lit would move it in somebody else's turn.
TEST_F(TeamBoard, KeepsNoPawnOfThePartnerLitAfterTheTurn) {
  std::vector<game::TokenHandler*> pawns;
  scene.CollectInChildren(pawns);
  // Counts over the pawns of all seats, so one left lit anywhere is noticed.
  auto lit = [&] {
    return std::ranges::count_if(pawns, [](const game::TokenHandler* pawn) {
      return pawn->Owner().FindDeep("tokenButton")->IsActive();
    });
  };
  // Two pawns are lit for seat 2, but the turn that ends is that of seat 0. Clearing only the
  // pawns of the seat whose turn ends would leave both lit.
  table.gameBoard->ActivateTokens(2, {{0, {{6, 0}}}, {1, {{6, 0}}}});
  EXPECT_EQ(lit(), 2);
  table.gameBoard->EndTurn(0);
  EXPECT_EQ(lit(), 0);
}

// Otherwise the first one that somebody throws would be late.
TEST(BoardPlay, FetchesThePicturesOfGifts) {
  tests::Harness game;
  tests::FakePhone phone(game.world);
  // The gifts are configured before the table starts, since the download is expected without
  // anybody throwing one.
  game::The<game::ConfigManager>().UpdateGiftConfig(
      wire::GiftConfig{.gifts = {{"1", wire::Gift{.file = "rose", .sprite = "rose"}},
                                 {"2", wire::Gift{.file = "kite", .sprite = "kite"}}}});
  constexpr char kPicture[] = "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'/>";
  // Only the kite comes with a picture file. The rose is listed too, so that fetching it
  // needlessly would show in the list of downloads.
  tests::ServedBundles bundles(game, phone, {{"rose", {}}, {"kite", {{"kite.svg", kPicture}}}});
  engine::Object& scene =
      game.OpenXml("<PlayedScene fill='true'><Include src='Ludo/LudoBoard'/></PlayedScene>");
  tests::PlayedTable& table = scene.Get<PlayedScene>()->table;
  table.Create({.gameMode = GameMode::FourPlayer, .gameType = GameType::Ludo});
  table.Start(PlayerType::Self, PlayerType::Self);
  bundles.RunUntil([&] { return !bundles.downloaded.empty(); });
  EXPECT_EQ(bundles.downloaded, std::vector<std::string>{"kite"}) << "a rose is built in";
  // One that comes when the table was left is not thrown any more.
  table.gameBoard->NewGift("2", 0, 2);
  table.gameState = rules::GameState::InActive;
  table.gameData = nullptr;
  // The test's own request tells when the kite has come. The gift thrown above waits for the same
  // picture and has to get by without game data.
  bool hasCome = false;
  game::The<game::AssetManager>().GetGift("kite", {scene, [&](const auto&) { hasCome = true; }});
  bundles.RunUntil([&] { return hasCome; });
}

// The board is there until the end of the frame in which the table was left.
TEST(BoardPlay, APawnMayArriveWhenTheTableWasLeft) {
  tests::Harness game({.screen = {800, 1280}});
  engine::Object& scene =
      game.OpenXml("<PlayedScene fill='true'><Include src='Ludo/LudoBoard'/></PlayedScene>");
  tests::PlayedTable& table = scene.Get<PlayedScene>()->table;
  table.Create({.gameMode = GameMode::OneVsOne, .gameType = GameType::Ludo, .playerCount = 2});
  table.Start(PlayerType::Self, PlayerType::Self);
  const int path[] = {1};
  int seat = table.gameData->activeIndex;
  table.gameBoard->MoveToken(seat, *table.gameData->GetPlayer(seat)->GetToken(0), nullptr, {}, 6, 0,
                             path, -1);
  // Cleared before any time runs, so the pawn is still on its way and arrives when there is no
  // game data. Nothing is compared afterwards: the test is that the steps run through.
  table.gameState = rules::GameState::InActive;
  table.gameData = nullptr;
  game.Run(2);
  // So may the pictures of a dice, while a roll is in hand.
  scene.FindDeep("diceHolder")->SetActive(true);
  scene.GetInChildren<game::Dice>()->onLook();
}

}  // namespace
