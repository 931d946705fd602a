#include <gtest/gtest.h>

#include "engine/graphic.h"
#include "engine/image.h"
#include "engine/label.h"
#include "engine/renderer.h"
#include "engine/world.h"
#include "tests/support/harness.h"

namespace engine {
namespace {

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1};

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
    renderer.Draw(world);
    return renderer.Screen().Row(640 - int(point.y))[400 + int(point.x)] & 0xFFFFFF;
  }
};

TEST_F(RenderTest, DrawsInOrderWithAlphaAndMasks) {
  Object& root = world.AddRoot("root");
  root.SetSize({200, 200});
  AddBox(root, {0, 0}, {100, 100}, kRed);
  Image& front = AddBox(root, {50, 50}, {100, 100}, kGreen);
  EXPECT_EQ(At({-20, -20}), 0xFF0000u);
  EXPECT_EQ(At({20, 20}), 0x00FF00u);
  EXPECT_EQ(At({150, 0}), 0u);

  root.Add<Group>().SetAlpha(0.5f);
  EXPECT_EQ(At({-20, -20}), 0x800000u);
  EXPECT_EQ(At({90, 90}), 0x008000u);
  root.Get<Group>()->SetAlpha(1);

  // Nested masks hide what lies outside of either.
  root.Add<Mask>();
  root.SetSize({120, 120});
  EXPECT_EQ(At({90, 90}), 0u);
  front.Owner().Add<Mask>();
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
    EXPECT_GE(game.world.ScreenUnits().x + 0.5f, kDesignSize.x);
    EXPECT_GE(game.world.ScreenUnits().y + 0.5f, kDesignSize.y);
    EXPECT_TRUE(renderer.Draw(game.world));
  }
  game.world.SetScreenPixels(kDesignSize / 10);
  for (float scale : {0.0f, 1e-6f, -1.0f, 1e6f}) {
    widgets.SetScale(scale);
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
  EXPECT_FALSE(renderer.Draw(world));
  // Then only what moved is drawn.
  box.Owner().SetAnchoredPosition({10, 0});
  EXPECT_TRUE(renderer.Draw(world));
  int area = 0;
  for (const PixelBox& part : renderer.Changed()) area += part.Width() * part.Height();
  EXPECT_GE(area, 74 * 64);
  EXPECT_LT(area, 200 * 200);
}

// After any change, what was redrawn in parts looks as if it was drawn at once.
TEST_F(RenderTest, PartsMakeTheSameWhole) {
  const char* sprites[] = {"Sprites/ui/star", "Sprites/ui/button_green", "Sprites/ui/trophy"};
  Object& root = world.AddRoot("root");
  std::vector<Ref<Object>> objects;
  Random random(7);
  for (int step = 0; step < 150; ++step) {
    Object* old =
        objects.empty() ? nullptr : objects[size_t(random.Int(0, int(objects.size())))].get();
    Vec2 place{random.Float(-400, 400), random.Float(-640, 640)};
    switch (random.Int(0, 7)) {
      case 0:
        if (old) old->SetAnchoredPosition(place);
        break;
      case 1:
        if (old) old->SetRotation(random.Float(0, 360));
        break;
      case 2:
        if (old) old->SetActive(!old->IsActiveSelf());
        break;
      case 3:
        if (old) old->SetSiblingIndex(random.Int(0, 5));
        break;
      case 4:
        if (old && step % 3 == 0) old->Destroy();
        break;
      default:
        Image& image = AddBox(root, place, {random.Float(10, 200), random.Float(10, 200)}, {});
        image.SetSprite(sprites[random.Int(0, 3)]);
        image.SetAlpha(random.Float(0.3f, 2));
        objects.push_back(image.Owner());
    }
    renderer.Draw(world);
    if (step % 10 != 9) continue;
    Renderer fresh;
    fresh.Draw(world);
    ASSERT_TRUE(std::equal(fresh.Screen().Row(0), fresh.Screen().Row(0) + 800 * 1280,
                           renderer.Screen().Row(0)))
        << "step " << step;
  }
}

TEST_F(RenderTest, IsSharpOnceItRests) {
  Object& root = world.AddRoot("root");
  Image& star = AddBox(root, {0, 0}, {100, 100}, {});
  star.SetSprite("Sprites/ui/star");
  renderer.Draw(world);
  star.Owner().SetScale(1.7f);
  renderer.Draw(world);
  EXPECT_TRUE(renderer.Items().at(0).turned) << "while it grows, the old picture is enough";
  EXPECT_TRUE(renderer.Draw(world));
  EXPECT_FALSE(renderer.Items().at(0).turned);
  EXPECT_EQ(renderer.Items().at(0).bitmap->Width(), 170);
  EXPECT_FALSE(renderer.Draw(world));
}

}  // namespace
}  // namespace engine
