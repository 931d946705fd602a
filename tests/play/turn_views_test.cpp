/*
 * Checks what the players see during a turn: dice, undo, experience, the way out of a final, and
 * pawns on a Ludo board. The dice tests open one die alone and count how often it reports a
 * result. Tests that need a table open a PlayedScene, create its table and only then open the
 * views inside it, since these find the table through the scene. They then change the data or tap,
 * and read what is shown.
 */
#include <gtest/gtest.h>

#include "play/board/dice.h"
#include "play/board/table_effects.h"
#include "play/board/token_handler.h"
#include "play/board/undo_handler.h"
#include "tests/support/game/player.h"
#include "tests/table/played_table.h"

namespace {

using game::Dice;
using game::LoggedIn;

// A roll ends once, on its value, whenever that comes.
TEST(Dice, TellsOnceWhenItLiesStill) {
  struct Case {
    const char* name;
    int known;      // when the roll begins
    float arrives;  // when the value comes; 0 is never
    int told;
  };
  // The value 4 is there at the start, comes after 0.3 seconds during the roll, comes after 1
  // second when the roll is over, or stays away. In the last case the die may neither report nor
  // show a 4.
  for (const Case& c : {Case{"known", 4, 0, 1}, Case{"while it rolls", 0, 0.3f, 1},
                        Case{"after it", 0, 1, 1}, Case{"never", 0, 0, 0}}) {
    SCOPED_TRACE(c.name);
    tests::Harness game;
    Dice& dice = *game.Open("Table/Dice").Get<Dice>();
    int told = 0;
    dice.onResult = [&] { ++told; };
    dice.RollDice(c.known);
    if (c.arrives > 0) {
      game.Run(c.arrives);
      dice.SetDice(4);
    }
    // Long enough for a roll to end even when its value came late.
    game.Run(1);
    EXPECT_EQ(told, c.told);
    EXPECT_EQ(dice.IsNonGrayNShowing(4), c.told == 1);
  }
}

// Taken back, a die waits for the value of the new roll.
TEST(Dice, KeepsTheValueThatComesWhileItIsTakenBack) {
  tests::Harness game;
  Dice& dice = *game.Open("Table/Dice").Get<Dice>();
  int told = 0;
  dice.onResult = [&] { ++told; };
  dice.SetDiceState(game::DiceState::Undoing);
  // 0 stands for no value and must not count as a result. The 5 comes while the old roll is still
  // being taken back, so it may be kept but not reported yet.
  dice.SetDice(0);
  dice.SetDice(5);
  EXPECT_EQ(told, 0);
  // Begins without a value and ends on the 5 kept from before, with a single report.
  dice.RollDice(0);
  game.Run(1);
  EXPECT_EQ(told, 1);
  EXPECT_TRUE(dice.IsNonGrayNShowing(5));
}

// It lies over the player's own die.
TEST_F(LoggedIn, AnExplanationOfTheUndoGoesWithATapOnIt) {
  engine::Object& scene = game.OpenXml("<PlayedScene fill='true'/>");
  scene.Get<tests::PlayedScene>()->table.Create({.isRemoteGame = true});
  game.OpenXml("<Box fill='true'><Include src='Table/UndoHandler'/></Box>", &scene);
  game.Tap("undoBtn");
  ASSERT_TRUE(game.IsShown("tooltipWrapper"));
  // The zero vector is the wrapper's own origin, turned into a place on the screen. Tapping a
  // place and not an object lets whatever lies on top there take the tap.
  game.TapAt(game.Find("tooltipWrapper").ToWorld() * engine::Vec2());
  EXPECT_FALSE(game.IsShown("tooltipWrapper"));
}

TEST_F(LoggedIn, TheLastGemsPayForAnUndo) {
  engine::Object& scene = game.OpenXml("<PlayedScene fill='true'/>");
  tests::PlayedTable& table = scene.Get<tests::PlayedScene>()->table;
  table.Create({.gameType = rules::GameType::Ludo, .isRemoteGame = true});
  table.gameState = rules::GameState::Active;
  game.OpenXml("<Box fill='true'><Include src='Table/UndoHandler'/></Box>", &scene);
  // The price is all the gems that the player has. Having exactly enough must do, so no offer to
  // buy more may open.
  scene.GetInChildren<game::UndoHandler>()->EnableForTime(Me().gems, 2, 2);
  game.Tap("undoBtn");
  EXPECT_FALSE(Modals().IsModalOpen()) << "more are offered";
}

TEST_F(LoggedIn, ExperienceNamesWhatTheBoosterAdds) {
  Me().xpBoostTime = 60;
  // A factor of 3 turns 10 XP into 30: the 10 is shown as earned and the other 20 as the booster's
  // part. For another player the 20 is not shown, although the booster is running.
  Me().xpMul = 3;
  for (bool own : {true, false}) {
    game::GameXp& xp = *game.Open("Table/GameXp").Get<game::GameXp>();
    xp.Show(10, {}, {100, 100}, own);
    game.Run(0.6f);
    EXPECT_TRUE(game.Shows("10 XP"));
    EXPECT_EQ(game.Shows("20 XP"), own);
    // Lets the display run out, so that its "20 XP" is not found in the second round.
    game.Run(2);
  }
}

// Its own picture as well, for the arrow on it is white anyway.
TEST_F(LoggedIn, TheWayOutOfAFinalIsGrey) {
  engine::Object& scene = game.OpenXml("<PlayedScene fill='true'/>");
  tests::PlayedTable& table = scene.Get<tests::PlayedScene>()->table;
  table.Create({.gameMode = rules::GameMode::FourPlayer,
                .gameType = rules::GameType::Ludo,
                .matchType = wire::MatchType::Tournament,
                .isRemoteGame = true});
  game.OpenXml("<Box fill='true'><Include src='Ludo/LudoBoard'/></Box>", &scene);
  table.Start(rules::PlayerType::Self, rules::PlayerType::Remote);
  // The state is set before the hud is opened, so the hud finds the final already under way.
  table.tournamentState = rules::TournamentState::Finals;
  game.OpenXml("<Box fill='true'><Include src='Table/GameHud'/></Box>", &scene);
  EXPECT_TRUE(game.Get<engine::Button>("back").Owner().Get<engine::Image>()->IsGrey());
}

// Also for somebody who rests while the server brings the pawns home.
TEST_F(LoggedIn, TheFinalCanBeLeftOnceAllPawnsAreHome) {
  engine::Object& scene = game.OpenXml("<PlayedScene fill='true'/>");
  tests::PlayedTable& table = scene.Get<tests::PlayedScene>()->table;
  table.Create({.gameMode = rules::GameMode::FourPlayer,
                .gameType = rules::GameType::Ludo,
                .roomType = rules::RoomType::Quick,
                .isRemoteGame = true});
  game.OpenXml("<Box fill='true'><Include src='Ludo/LudoBoard'/></Box>", &scene);
  // SelfBot is the player's own seat while the computer plays it, a case in which a button to come
  // back could be shown.
  table.Start(rules::PlayerType::SelfBot, rules::PlayerType::Remote);
  table.tournamentState = rules::TournamentState::Finals;
  // Listening begins before the roll, or the signal could pass unheard.
  Hear({"exit-enable"});
  table.gameData->GetPlayer(0)->GetToken(0)->SetPosition(57, table.gameEngine->GetGoalEnd());
  // The 1 is written into the data first and the roll told afterwards; the three seconds then
  // cover the roll and the last move.
  table.gameData->UpdateDice(0, 1, std::array{1});
  table.DiceRoll({.activeIndex = 0, .numDices = 1});
  game.Run(3);
  EXPECT_EQ(Raised(), "exit-enable");
  EXPECT_FALSE(game.IsShown("autoBtn")) << "there is nothing to come back to";
}

// A classic Ludo table with four seats and two players on this phone, ready for the first tap. The
// order of the members matters: the scene is opened by game, and the table is found in the scene.
// The constructor's body runs after all three exist.
struct LudoTable {
  LudoTable() {
    rules::GameConfiguration config;
    config.gameType = rules::GameType::Ludo;
    config.roomType = rules::RoomType::Classic;
    config.playerCount = 4;
    table.Create(config);
    game.OpenXml("<Box fill='true'><Include src='Ludo/LudoBoard'/></Box>", &scene);
    table.Start(rules::PlayerType::Self, rules::PlayerType::Self);
    // Lets the start of the game settle, so that a tap finds something to do.
    game.Run(0.5f);
  }

  tests::Harness game;
  engine::Object& scene = game.OpenXml("<PlayedScene fill='true'/>");
  tests::PlayedTable& table = scene.Get<tests::PlayedScene>()->table;
};

// The first frame after a tap shows that it was heard.
TEST(BoardPlay, RollsInTheFrameOfTheTap) {
  LudoTable ludo;
  auto* dice = ludo.scene.GetInChildren<Dice>();
  auto* face = dice->Owner().Find("face")->Get<engine::Image>();
  // A copy, so it still holds the old face after the tap.
  engine::Sprite before = face->GetSprite();
  ASSERT_TRUE(tests::TapSomething(ludo.game, ludo.scene));
  // No time is run after the tap, so a roll that waited for a later frame would fail here.
  EXPECT_NE(face->GetSprite(), before);
}

// A board that is laid out anew shows the same.
TEST(BoardPlay, ShowsACapturedPawnWhereTheRulesPutIt) {
  // The captured pawn is put on 0 and on 20, so the board has to take its new place from the data
  // and not from a fixed home.
  for (int square : {0, 20}) {
    LudoTable ludo;
    std::vector<game::TokenHandler*> pawns;
    ludo.scene.CollectInChildren(pawns);
    auto places = [&] {
      std::vector<engine::Vec2> found;
      for (auto* pawn : pawns) found.push_back(pawn->Owner().LocalPosition());
      return found;
    };
    int goal = ludo.table.gameEngine->GetGoalEnd();
    rules::TokenData* captured = ludo.table.gameData->GetPlayer(1)->GetToken(0);
    captured->SetPosition(5, goal);
    rules::TokenData& mover = *ludo.table.gameData->GetPlayer(0)->GetToken(0);
    mover.SetPosition(4, goal);
    // Draws the pawns on 4 and 5, where the move begins. After that the data is changed first and
    // the move shown second.
    ludo.table.Board().Initialize();
    mover.SetPosition(5, goal);
    captured->SetPosition(square, goal);
    ludo.table.gameBoard->MoveToken(0, mover, nullptr, {&captured, 1}, 1, 4, std::array{5}, -1);
    ludo.game.Run(3);
    auto shown = places();
    // Lays the board out from the data alone, which gives the places that the finished move has to
    // match.
    ludo.table.Board().Initialize();
    EXPECT_EQ(shown, places()) << "put on " << square;
  }
}

// An answer about the whole table can change who sits there.
TEST(BoardPlay, GoesOnWhenARollEndsWithoutItsPlayer) {
  LudoTable ludo;
  ASSERT_TRUE(tests::TapSomething(ludo.game, ludo.scene));
  // Replaces the game data while the die is still rolling, so the end of the roll finds no player
  // at its index.
  ludo.table.gameData = std::make_unique<rules::GameData>(ludo.table);
  ludo.table.readQueue = false;
  ludo.game.Run(3);
  // The queue has to open again all the same, or the table would wait for ever.
  EXPECT_TRUE(ludo.table.readQueue);
}

}  // namespace
