/*
 * Checks dices whose looks come from downloaded bundles. ServedBundles plays the service, and its
 * RunUntil lets the game run until a download has taken effect. SpecialDice rolls a dice with an
 * animation of its own, and NewDice shows pictures of known and unknown dices.
 */
#include "dice/dice_picture.h"
#include "economy/chests/reward_card.h"
#include "engine/animator.h"
#include "engine/files.h"
#include "engine/resources.h"
#include "examples/example.h"
#include "play/board/dice.h"
#include "tests/support/game/game_fixture.h"
#include "tests/support/game/served_bundles.h"

namespace game {
namespace {

// A dice that is downloaded together with its animation.
class SpecialDice : public OnStage {
 protected:
  // LoadDice only starts the download, so the tests may begin once the animation is there.
  SpecialDice() {
    dice = game.Open("Table/Dice").Get<Dice>();
    dice->LoadDice("73");
    bundles.RunUntil([&] { return Animation() != nullptr; });
  }
  // Null while no animation is loaded. It is looked up each time because LoadDice can replace or
  // remove it.
  Animator* Animation() { return dice->Owner().GetInChildren<Animator>(); }

  // Must stay above "bundles": members are initialised in the order they are declared, and the
  // bundle is filled with this text.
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
  // The state is roll6 already, but the value is told only later, so the game can't go on before
  // the player has seen it.
  EXPECT_EQ(told, 0);
  game.Run(0.7f);
  EXPECT_EQ(told, 1);
  dice->GrayOut();
  game.Run(0.2f);
  EXPECT_EQ(Animation()->StateName(), "roll6_grayout");
  dice->WhiteOut();
  dice->RollDice(2);
  game.Run(0.5f);
  // A new roll first returns to "ready", so nothing of the last value is left when it starts.
  EXPECT_EQ(Animation()->StateName(), "ready");
  game.Run(0.5f);
  EXPECT_EQ(told, 2);
  EXPECT_EQ(Animation()->StateName(), "roll2");
  // A plain dice needs no animation, and the old one has to go.
  dice->LoadDice("0");
  game.Run();
  EXPECT_EQ(Animation(), nullptr);
}

using NewDice = GameFixture;

TEST_F(NewDice, HasThePicturesOfTheService) {
  constexpr char kPicture[] = "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'/>";
  // The whole face and the single sides come in separate bundles; only side 3 is served here.
  tests::ServedBundles bundles{
      game,
      phone,
      {{"dice_faces", {{"dice99_face.svg", kPicture}}}, {"dice99", {{"dice99_3.svg", kPicture}}}}};
  bundles.RunUntil([] { return bool(DiceFace("99")); });
  auto& side = *game.Open("Dice/FacePicture").Get<DiceFacePicture>();
  side.Show("99", 3);
  // The pips stand in until the picture has arrived.
  bundles.RunUntil([&] { return !game.IsShown("pips"); });
  side.Show("10", 3);
  EXPECT_TRUE(game.IsShown("pips"));
  // One that nobody knows doesn't look like the one before it.
  side.Show("98", 3);
  // For an unknown dice the side falls back to a plain body, and the whole face below to face_6,
  // rather than keeping the picture shown before.
  EXPECT_EQ(game.Get<Image>("body").GetSprite(), FindSprite("Sprites/dice/body_1"));
  auto& whole = *game.OpenXml("<Image/>").Get<Image>();
  ShowDice(whole, "10", 1);
  ShowDice(whole, "98", 1);
  EXPECT_EQ(whole.GetSprite(), FindSprite("Sprites/dice/face_6"));
}

}  // namespace
}  // namespace game
