#include "engine/animator.h"
#include "engine/files.h"
#include "engine/resources.h"
#include "examples/example.h"
#include "play/board/dice.h"
#include "tests/support/game/served_bundles.h"

namespace game {
namespace {

// A dice that is downloaded together with its animation.
class SpecialDice : public testing::Test {
 protected:
  SpecialDice() {
    examples::SetStage(game.world);
    dice = game.Open("Table/Dice").Get<Dice>();
    dice->LoadDice("73");
    bundles.RunUntil([&] { return Animation() != nullptr; });
  }
  Animator* Animation() { return dice->Owner().GetInChildren<Animator>(); }

  tests::Harness game;
  tests::FakePhone phone{game.world};
  std::string layout =
      files::Read(resources::Folder() + "screens/Dice/Special/dice73_anim.xml").value();
  tests::ServedBundles bundles{game, phone, {{"dice73", {{"dice73_anim.xml", layout}}}}};
  Dice* dice = nullptr;
};

TEST_F(SpecialDice, TellsItsValueWhenItsAnimationHasShownIt) {
  int told = 0;
  dice->onResult = [&] { ++told; };
  dice->RollDice(6);
  game.Run(1);
  EXPECT_EQ(Animation()->StateName(), "roll6");
  EXPECT_EQ(told, 0);
  game.Run(0.7f);
  EXPECT_EQ(told, 1);
  dice->GrayOut();
  game.Run(0.2f);
  EXPECT_EQ(Animation()->StateName(), "roll6_grayout");
  dice->WhiteOut();
  dice->RollDice(2);
  game.Run(0.5f);
  EXPECT_EQ(Animation()->StateName(), "ready");
  game.Run(0.5f);
  EXPECT_EQ(told, 2);
  EXPECT_EQ(Animation()->StateName(), "roll2");
  dice->LoadDice("0");
  game.Run();
  EXPECT_EQ(Animation(), nullptr);
}

}  // namespace
}  // namespace game
