/*
 * Builds small worlds of boxes, pictures and labels, draws them and reads colours back from the
 * renderer's screen. In the fixture one renderer lives through a whole test, so later readings
 * also check that it redraws what changed since the one before. Draw() tells whether there was
 * anything to draw, which the tests use to find when a picture has come to rest. ChangingTree
 * supplies random changes, and a fresh renderer without any history gives the picture that the
 * partly redrawn one must match.
 */
#include <gtest/gtest.h>

#include "engine/graphic.h"
#include "engine/image.h"
#include "engine/label.h"
#include "engine/picture.h"
#include "engine/renderer.h"
#include "engine/world.h"
#include "tests/support/harness.h"

namespace engine {
namespace {

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1};

// The screen has the design size, so a unit of the world is one pixel and the colours can be read
// at exact points.
class RenderTest : public testing::Test {
 protected:
  World world{{.screen = kDesignSize}};
  Renderer renderer;

  Image& AddBox(Object& parent, Vec2 position, Vec2 size, Color color) {
    Object& object = parent.AddChild("box");
    object.SetAnchoredPosition(position);
    object.SetSize(size);
    auto& image = object.Add<Image>();
    image.SetColor(color);
    return image;
  }
  // The colour at a point of the world, without alpha.
  uint32_t At(Vec2 point) {
    // Draws first, so each reading shows the world as it is now and also moves the renderer's
    // memory on by one drawing.
    renderer.Draw(world);
    // The world's origin is at the centre of the screen and its y points up, while rows count
    // down: (-20, -20) is row 660, column 380.
    return renderer.Screen().Row(640 - int(point.y))[400 + int(point.x)] & 0xFFFFFF;
  }
};

TEST_F(RenderTest, DrawsInOrderWithAlphaAndMasks) {
  Object& root = world.AddRoot("root");
  root.SetSize({200, 200});
  AddBox(root, {0, 0}, {100, 100}, kRed);
  Image& front = AddBox(root, {50, 50}, {100, 100}, kGreen);
  // Red covers -50 to 50 and green 0 to 100 on both axes. Where they overlap, the later child lies
  // on top.
  EXPECT_EQ(At({-20, -20}), 0xFF0000u);
  EXPECT_EQ(At({20, 20}), 0x00FF00u);
  EXPECT_EQ(At({150, 0}), 0u);

  root.Add<Group>().SetAlpha(0.5f);
  // Half of 0xFF over black rounds to 0x80.
  EXPECT_EQ(At({-20, -20}), 0x800000u);
  EXPECT_EQ(At({90, 90}), 0x008000u);
  root.Get<Group>()->SetAlpha(1);

  // Nested masks hide what lies outside of either.
  root.Add<Mask>();
  // The mask now ends at 60, so the green at (90, 90) is cut away.
  root.SetSize({120, 120});
  EXPECT_EQ(At({90, 90}), 0u);
  front.Owner().Add<Mask>();
  // Placed relative to the green box, whose centre is (50, 50), so blue spans x from -50 to 50 and
  // y from 40 to 60. The green box's mask begins at x = 0, which is why (-20, 55) is hidden
  // although the root's mask would show it.
  AddBox(front.Owner(), {-50, 0}, {100, 20}, {0, 0, 1, 1});
  EXPECT_EQ(At({20, 55}), 0x0000FFu);
  EXPECT_EQ(At({-20, 55}), 0u);
}

TEST(Renderer, BearsAnyScreenAndAnySize) {
  tests::Harness game;
  Object& widgets = game.Open("Test/Widgets");
  Renderer renderer;
  for (Vec2 size : {Vec2{0, 0}, Vec2{1, 900}, Vec2{3000, 40}, Vec2{320, 480}, Vec2{1080, 1920}}) {
    game.world.SetScreenPixels(size);
    game.Run();
    // However the screen is shaped, at least the design size must fit on it; the half unit allows
    // for rounding.
    EXPECT_GE(game.world.ScreenUnits().x + 0.5f, kDesignSize.x);
    EXPECT_GE(game.world.ScreenUnits().y + 0.5f, kDesignSize.y);
    EXPECT_TRUE(renderer.Draw(game.world));
  }
  game.world.SetScreenPixels(kDesignSize / 10);
  for (float scale : {0.0f, 1e-6f, -1.0f, 1e6f}) {
    widgets.SetScale(scale);
    // The same extreme values serve as angles.
    widgets.SetRotation(scale);
    game.Run();
    EXPECT_TRUE(renderer.Draw(game.world));
  }
}

TEST_F(RenderTest, FillsAndShiftsPictures) {
  Object& root = world.AddRoot("root");
  Image& bar = AddBox(root, {0, 0}, {200, 20}, kRed);
  bar.SetFill(Image::Fill::kLeft);
  bar.SetFillAmount(0.25f);
  // The bar reaches from -100 to 100, and a quarter of it is 50 units: -60 is still filled and -40
  // no longer. From the right, the filled part is 50 to 100.
  EXPECT_EQ(At({-60, 0}), 0xFF0000u);
  EXPECT_EQ(At({-40, 0}), 0u);
  bar.SetFill(Image::Fill::kRight);
  EXPECT_EQ(At({-60, 0}), 0u);
  EXPECT_EQ(At({60, 0}), 0xFF0000u);

  // The left half is red, the right half blue.
  Image& flag = AddBox(root, {0, 200}, {100, 100}, {});
  flag.SetSprite(
      DecodeSprite("<svg xmlns='http://www.w3.org/2000/svg' width='10' height='10'>"
                   "<rect width='5' height='10' fill='#F00'/>"
                   "<rect x='5' width='5' height='10' fill='#00F'/></svg>"));
  EXPECT_EQ(At({-30, 200}), 0xFF0000u);
  flag.SetTextureOffset({0.5f, 0});
  // The shift by half a picture wraps around, so the two halves change places.
  EXPECT_EQ(At({-30, 200}), 0x0000FFu);
  EXPECT_EQ(At({30, 200}), 0xFF0000u);
  flag.SetTextureOffset({});
  // Turned to the left by a quarter, the left side lies below.
  flag.Owner().SetRotation(90);
  EXPECT_EQ(At({0, 170}), 0xFF0000u);
  EXPECT_EQ(At({0, 230}), 0x0000FFu);
  // Mirrored.
  flag.Owner().SetRotation(0);
  flag.Owner().SetScale({-1, 1});
  EXPECT_EQ(At({-30, 200}), 0x0000FFu);
}

TEST_F(RenderTest, ColoursRunFromTopToBottom) {
  // With 101 rows there is one exactly in the middle, 50 from either end, where both colours are
  // mixed in equal parts. The outermost rows show the pure colours.
  Image& box = AddBox(world.AddRoot("root"), {0, 0}, {100, 101}, {});
  box.SetColors(kRed, kGreen);
  EXPECT_EQ(At({0, 50}), 0xFF0000u);
  EXPECT_EQ(At({0, 0}), 0x807F00u);
  EXPECT_EQ(At({0, -50}), 0x00FF00u);
}

TEST_F(RenderTest, AStillFrameDoesNothing) {
  Object& root = world.AddRoot("root");
  Image& box = AddBox(root, {0, 0}, {64, 64}, kRed);
  AddBox(root, {200, 400}, {64, 64}, kGreen);
  root.AddChild("text").Add<Label>().SetText("Still");
  EXPECT_TRUE(renderer.Draw(world));
  world.Frame(0.1f);
  // Time alone changes nothing here, so there is nothing to draw, even with a text on the screen.
  EXPECT_FALSE(renderer.Draw(world));
  // Then only what moved is drawn.
  box.Owner().SetAnchoredPosition({10, 0});
  EXPECT_TRUE(renderer.Draw(world));
  int area = 0;
  for (const PixelBox& part : renderer.Changed()) area += part.Width() * part.Height();
  // A box of 64 moved by 10 touches its old and its new place, 74 x 64 together. The upper bound
  // fails if the whole screen or the far green box is drawn along with it.
  EXPECT_GE(area, 74 * 64);
  EXPECT_LT(area, 200 * 200);
}

TEST_F(RenderTest, WhatWentWhileItWasHiddenIsGone) {
  Object& page = world.AddRoot("page");
  Object& list = page.AddChild("list");
  AddBox(list, {0, 0}, {100, 100}, kRed);
  Image& sign = AddBox(page, {200, 0}, {100, 100}, kGreen);
  EXPECT_EQ(At({0, 0}), 0xFF0000u);
  // Between two drawings.
  page.SetActive(false);
  // These changes happen while the page is inactive and nothing is drawn, so the renderer has to
  // find out from its own memory that pixels must be cleared.
  list.DestroyChildren();
  sign.SetEnabled(false);
  page.SetActive(true);
  EXPECT_EQ(At({0, 0}), 0u);
  EXPECT_EQ(At({200, 0}), 0u);
}

// A tree in which anything may change.
class ChangingTree {
 public:
  // The seed determines the whole series of changes, so a failure can be repeated from the seed
  // and step it reports.
  ChangingTree(World& world, unsigned seed) : random_(seed), root_(world.AddRoot("root")) {
    root_.SetSize(kDesignSize);
  }

  void MoveFront() {
    if (root_.ChildCount() == 0) return;
    // The last child is drawn over its siblings, so the rest can stay as they are beneath it.
    root_.Child(root_.ChildCount() - 1).SetAnchoredPosition(Place());
  }

  // Makes one random change to one random object. Numbers without a case of their own add an
  // object, which makes the tree grow despite those that are destroyed. Some changes have no
  // effect, for instance when the object has no label.
  void Change() {
    Object& object = Any();
    switch (random_.Int(0, 19)) {
      case 0:
        return object.SetAnchoredPosition(Place());
      case 1:
        return object.SetRotation(random_.Int(0, 2) == 0 ? 0 : random_.Float(0, 360));
      case 2:
        return object.SetScale({random_.Float(-1, 2), random_.Float(0.5f, 2)});
      case 3:
        return object.SetSize(Size());
      case 4:
        return object.SetAnchors({0, 0}, {random_.Float(0, 1), 1});
      case 5:
        return object.Sink(random_.Float(0, 50));
      case 6:
        return object.SetActive(!object.IsActiveSelf());
      case 7:
        return object.SetSiblingIndex(random_.Int(0, 5));
      case 8:
        // The new parent is picked without any check, so it may be the object itself or something
        // below it, and the object may be the root. SetParent() has to cope with that.
        return object.SetParent(
            &Any(), random_.Int(0, 2) == 0 ? Object::Keep::kWorld : Object::Keep::kLocal);
      case 9:
        // The root must stay, because the tree holds a reference to it until its end.
        if (&object != &root_ && random_.Int(0, 3) == 0) object.Destroy();
        return;
      case 10:
        if (!object.Get<Group>()) object.Add<Group>();
        return object.Get<Group>()->SetAlpha(random_.Int(0, 3) == 0 ? 0 : random_.Float(0.3f, 1));
      case 11:
        if (!object.Get<Mask>() && random_.Int(0, 3) == 0) object.Add<Mask>();
        return;
      case 12:
      case 13: {
        const auto& components = object.AllComponents();
        if (components.empty()) return;
        // Can hit any kind of component, so groups and masks are switched off and on as well as
        // pictures.
        Component& component = *components[size_t(random_.Int(0, int(components.size())))];
        return component.SetEnabled(!component.IsEnabled());
      }
      case 14:
        if (auto* image = object.Get<Image>()) {
          image->SetFill(Image::Fill::kRight);
          image->SetFillAmount(random_.Float(0, 1));
        }
        return;
      case 15:
        if (auto* label = object.Get<Label>()) label->SetText(std::to_string(random_.Int(0, 999)));
        return;
      default:
        Add(object);
    }
  }

 private:
  Vec2 Place() { return {random_.Float(-300, 300), random_.Float(-500, 500)}; }
  Vec2 Size() { return {random_.Float(10, 400), random_.Float(10, 400)}; }

  // Often one deep in the tree.
  Object& Any() {
    Object* object = &root_;
    // Goes down one level at a time and may stop at each of them, so the root and inner objects
    // are chosen as well as leaves.
    while (object->ChildCount() > 0 && random_.Int(0, 4) != 0) {
      object = &object->Child(size_t(random_.Int(0, int(object->ChildCount()))));
    }
    return *object;
  }

  void Add(Object& parent) {
    static constexpr const char* kSprites[] = {"ui/star", "ui/button_green", "ui/trophy"};
    Object& object = parent.AddChild("object");
    object.SetAnchoredPosition(Place());
    object.SetSize(Size());
    if (random_.Int(0, 4) == 0) return object.Add<Label>().SetText("Text");
    auto& image = object.Add<Image>();
    image.SetSprite("Sprites/" + std::string(kSprites[random_.Int(0, 3)]));
    image.SetAlpha(random_.Float(0.3f, 2));
  }

  Random random_;
  Object& root_;
};

// After any changes, what was redrawn in parts looks as if it was drawn at once.
TEST_F(RenderTest, PartsMakeTheSameWhole) {
  // A quarter of the width and height keeps 8 x 150 comparisons of whole screens affordable.
  world.SetScreenPixels(kDesignSize / 4);
  for (unsigned seed = 1; seed <= 8; ++seed) {
    // Each seed adds one more root to the same world, and the trees of earlier seeds remain in it.
    ChangingTree tree(world, seed);
    // Half of them while memory is scarce, when only what is shown stays.
    auto much = seed % 2 == 0 ? PlainPicture()->At({.width = 4096, .height = 2200}) : nullptr;
    for (int step = 0; step < 150; ++step) {
      // Makes one, two or three changes before a frame, in turn.
      for (int changes = step % 3; changes >= 0; --changes) tree.Change();
      world.Frame(0.01f);
      // Now and then only one thing moves for a while, and the others become its ground.
      for (int frame = 0; step % 10 == 9 && frame < 40; ++frame) {
        tree.MoveFront();
        renderer.Draw(world);
      }
      // Until what grew is sharp.
      while (renderer.Draw(world)) {
      }
      Renderer fresh;
      fresh.Draw(world);
      const Bitmap &parts = renderer.Screen(), &whole = fresh.Screen();
      // Compares all pixels at once, as the rows lie one after another and the row after the last
      // marks the end.
      ASSERT_TRUE(std::equal(whole.Row(0), whole.Row(whole.Height()), parts.Row(0)))
          << "seed " << seed << ", step " << step;
    }
  }
}

TEST_F(RenderTest, IsSharpOnceItRests) {
  Object& root = world.AddRoot("root");
  Image& star = AddBox(root, {0, 0}, {100, 100}, {});
  star.SetSprite("Sprites/ui/star");
  renderer.Draw(world);
  star.Owner().SetScale(1.7f);
  renderer.Draw(world);
  // The first drawing after the change stretches the bitmap it has; the next one replaces it with
  // one of 100 x 1.7 = 170 pixels, and then nothing is left to do.
  EXPECT_TRUE(renderer.Items().at(0).turned) << "while it grows, the old picture is enough";
  EXPECT_TRUE(renderer.Draw(world));
  EXPECT_FALSE(renderer.Items().at(0).turned);
  EXPECT_EQ(renderer.Items().at(0).bitmap->Width(), 170);
  EXPECT_FALSE(renderer.Draw(world));
}

}  // namespace
}  // namespace engine
