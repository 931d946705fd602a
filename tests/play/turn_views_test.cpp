#include <gtest/gtest.h>

#include "play/board/dice.h"
#include "play/board/undo_handler.h"
#include "tests/support/harness.h"
#include "tests/table/played_table.h"

namespace {

using game::Dice;

// A roll ends once, on its value, whenever that comes.
TEST(Dice, TellsOnceWhenItLiesStill) {
  struct Case {
    const char* name;
    int known;      // when the roll begins
    float arrives;  // when the value comes; 0 is never
    int told;
  };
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
  dice.SetDice(0);
  dice.SetDice(5);
  EXPECT_EQ(told, 0);
  dice.RollDice(0);
  game.Run(1);
  EXPECT_EQ(told, 1);
  EXPECT_TRUE(dice.IsNonGrayNShowing(5));
}

// The first frame after a tap shows that it was heard.
TEST(BoardPlay, RollsInTheFrameOfTheTap) {
  tests::Harness game;
  engine::Object& scene = game.OpenXml("<PlayedScene fill='true'/>");
  tests::PlayedTable& table = scene.Get<tests::PlayedScene>()->table;
  rules::GameConfiguration config;
  config.gameType = rules::GameType::Ludo;
  config.roomType = rules::RoomType::Classic;
  config.playerCount = 4;
  table.Create(config);
  game.OpenXml("<Box fill='true'><Include src='Ludo/LudoBoard'/></Box>", &scene);
  table.Start(rules::PlayerType::Self, rules::PlayerType::Self);
  game.Run(0.5f);
  auto* dice = scene.GetInChildren<Dice>();
  auto* face = dice->Owner().Find("face")->Get<engine::Image>();
  engine::Sprite before = face->GetSprite();
  ASSERT_TRUE(tests::TapSomething(game, scene));
  EXPECT_NE(face->GetSprite(), before);
}

}  // namespace
