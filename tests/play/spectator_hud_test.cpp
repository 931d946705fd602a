/*
 * Checks a row with three places for spectators and a count of those who find none. The fixture
 * opens a small layout, fills it with numbered viewers and reads back the pictures and labels.
 * Changes take time to show, so the tests let the game run before they look.
 */
#include "play/board/spectator_hud.h"

#include <gtest/gtest.h>

#include "tests/support/harness.h"

namespace {

constexpr char kRow[] = R"(
  <SpectatorHud size="700 100">
    <Box id="liveContainer" name="live"/>
    <Label id="spectatorCount" name="count"/>
    <Label id="moreCount" name="more"/>
    <Include id="spectatorContainer" src="Table/Spectator" name="slot0" x="0"/>
    <Include id="spectatorContainer" src="Table/Spectator" name="slot1" x="100"/>
    <Include id="spectatorContainer" src="Table/Spectator" name="slot2" x="200"/>
  </SpectatorHud>)";

class SpectatorRow : public testing::Test {
 protected:
  tests::Harness game;
  // Uses game, so it has to be declared after it.
  game::SpectatorHud& row = *game.OpenXml(kRow).Get<game::SpectatorHud>();

  static wire::Spectator Viewer(int id) {
    return {.userId = std::to_string(id), .avatarId = "avatar_" + std::to_string(id)};
  }
  void Fill(int count) {
    game::Spectators viewers;
    for (int i = 1; i <= count; ++i) viewers.push_back(Viewer(i));
    row.Init(viewers);
    game.Run();
  }
  // The pictures from left to right.
  std::string Faces() {
    // The map sorts by x, so the order of the slots in the tree does not matter.
    std::map<float, std::string> faces;
    std::vector<game::SpectatorSlot*> slots;
    row.Owner().CollectInChildren(slots);
    for (auto* slot : slots) {
      auto* face = slot->Owner().GetInChildren<game::AvatarPicture>();
      // Drops "avatar_", seven characters: "avatar_4" gives "4".
      faces[slot->Owner().LocalPosition().x] = face->GetAvatarId().substr(7);
    }
    std::string all;
    for (auto& [place, face] : faces) all += face;
    return all;
  }
  std::string Text(const char* name) {
    // A hidden label reads as empty text.
    return game.IsShown(name) ? game.Get<engine::Label>(name).GetText() : "";
  }
};

TEST_F(SpectatorRow, CountsThoseWhoDoNotFit) {
  Fill(5);
  EXPECT_EQ(Faces(), "123");
  EXPECT_EQ(Text("more"), "+2");
  EXPECT_EQ(Text("count"), "5");
  // Viewer 5 has no slot but is known already, so a second entry is refused.
  EXPECT_FALSE(row.AddSpectator(Viewer(5)));
  EXPECT_TRUE(row.RemoveSpectator("4"));
  game.Run(0.1f);
  // Four viewers are left for three slots, 4 - 3 = 1.
  EXPECT_EQ(Text("more"), "+1");
  Fill(0);
  EXPECT_FALSE(game.IsShown("live"));
  EXPECT_EQ(Text("count"), "");
}

TEST_F(SpectatorRow, MovesUpWhenSomebodyLeaves) {
  Fill(4);
  EXPECT_TRUE(row.RemoveSpectator("1"));
  game.Run(1);
  EXPECT_EQ(Faces(), "234");
  EXPECT_EQ(Text("more"), "");
  // Queued twice before the first was shown: the second one no longer fits, and nothing stalls.
  row.RemoveSpectator("3");
  row.RemoveSpectator("3");
  row.AddSpectator(Viewer(7));
  game.Run(3);
  // From 2, 3 and 4 the 3 goes once, then 7 joins at the end.
  EXPECT_EQ(Faces(), "247");
  EXPECT_EQ(Text("count"), "3");
}

TEST_F(SpectatorRow, BringsTheSenderOfAnEmojiIntoView) {
  Fill(4);
  row.ShowEmoji({.emoji = 3, .spectatorId = "4"});
  row.ShowEmoji({.emoji = 3, .spectatorId = "nobody"});
  row.ShowEmoji({.emoji = 99, .spectatorId = "2"});  // no such picture
  game.Run(1);
  // Viewer 4 had no slot; the emoji brings it in at the right and pushes 1 out of view.
  EXPECT_EQ(Faces(), "234");
  EXPECT_EQ(Text("more"), "+1");
  EXPECT_TRUE(game.IsShown("bubble"));
  EXPECT_TRUE(row.RemoveSpectator("1"));
  game.Run(0.5f);
  // Viewer 1 was out of view but still counted, so its leaving takes the count from 4 to 3.
  EXPECT_EQ(Text("count"), "3");
}

}  // namespace
