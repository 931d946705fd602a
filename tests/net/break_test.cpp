// Every screen on a line that breaks at the moment of its question.

#include <gtest/gtest.h>

#include <optional>

#include "engine/button.h"
#include "engine/image.h"
#include "engine/input.h"
#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "foundation/screen.h"
#include "table/game_manager.h"
#include "tests/support/game/online_player.h"
#include "tests/support/relay.h"

namespace game {
namespace {

// What shows that it waits, with the dialog or page on which it stands.
std::string Waits(World& world) {
  static const Sprite kSign = FindSprite("Sprites/ui/spinner");
  std::string waits;
  std::vector<Image*> pictures;
  for (Object* root : world.Roots()) root->CollectInChildren(pictures);
  for (Image* picture : pictures) {
    if (picture->GetSprite() != kSign) continue;
    waits += " " + picture->Owner().name;
    for (Object* at = picture->Owner().Parent(); at; at = at->Parent()) waits += " < " + at->name;
    waits += "\n";
  }
  if (The<ModalManager>().IsModalOpenByName("LoaderModal")) waits += " the loader\n";
  return waits;
}

struct LineOfServer : tests::ServerOfOne {
  tests::Relay line{server.Port()};
  LineOfServer() { tests::GameServer::SetPort(line.Port()); }
};

class Break : public testing::Test {
 protected:
  void Live(float seconds) {
    for (float run = 0; run < seconds; run += client_->game.frame) {
      client_->game.Run();
      usleep(300);
    }
  }
  // Until the server has answered all that was asked, and what was asked because of that.
  void HearServer() {
    for (int round = 0; round < 3; ++round) {
      CurrentUser().gemIslandData.AllIslandData = {};
      Network::Send("us", "GID");
      client_->Wait([] { return !CurrentUser().gemIslandData.AllIslandData.IsNull(); });
      Live(1);
    }
  }
  // As the example shows it, on a good line.
  void Open(const examples::Example& example) {
    if (!client_ || !The<UserManager>().GetUser()) {
      client_.reset();
      client_.emplace();
      client_->game.frame = 0.1f;
    }
    The<GameManager>().Reload();
    client_->game.LoadScene("Stage");
    example.open();
    Live(0.5f);
  }
  // Those of dialogs and pages that a finger can reach.
  std::vector<Object*> Buttons() {
    std::vector<Button*> all;
    for (Object* root : client_->game.world.Roots()) root->CollectInChildren(all);
    std::vector<Object*> buttons;
    for (Button* button : all) {
      Object& object = button->Owner();
      if (!object.GetInParents<Screen>()) continue;
      Object* top = client_->game.world.input->At(object.ToWorld() * object.LocalRect().Centre());
      if (top && (top == &object || top->IsBelow(object))) buttons.push_back(&object);
    }
    return buttons;
  }
  // What waits some seconds after a tap whose question was lost with the line, or was not.
  std::string WaitsAfterTap(size_t button, bool isLost) {
    if (isLost) server_.line.Swallow();
    Object& object = *Buttons()[button];
    client_->game.TapAt(object.ToWorld() * object.LocalRect().Centre());
    Live(1.5f);
    waited_ += isLost && !Waits(client_->game.world).empty();
    The<UserManager>().userGetDone &= !isLost;
    if (isLost) server_.line.Break();
    // Somebody has logged out, or gone to a table, which asks by itself until it is answered.
    if (!The<UserManager>().GetUser() || client_->game.world.ActiveScene() == "GameScene") {
      return "";
    }
    client_->Wait([] { return The<UserManager>().userGetDone; });
    HearServer();
    client_->game.TakeErrors();
    return Waits(client_->game.world);
  }

  LineOfServer server_;
  std::optional<tests::OnlineClient> client_;
  int waited_ = 0;
};

// One button of each screen; with BREAKS=1 all of them.
TEST_F(Break, LeavesNoScreenWaiting) {
  bool isThorough = std::getenv("BREAKS");
  size_t screen = 0;
  for (const examples::Example& example : examples::Examples::All()) {
    SCOPED_TRACE(example.name);
    ++screen;
    size_t count = 1;
    for (size_t i = 0; i < count; ++i) {
      Open(example);
      std::vector<Object*> buttons = Buttons();
      if (buttons.empty() || client_->game.world.ActiveScene() == "GameScene") break;
      size_t button = isThorough ? i : screen % buttons.size();
      if (isThorough) count = buttons.size();
      if (button >= count && isThorough) break;
      std::string name = buttons[button]->name;
      SCOPED_TRACE(name);
      std::string waits = WaitsAfterTap(button, true);
      if (waits.empty()) continue;
      // There are questions without an answer, as about people of whom the server knows nothing.
      Open(example);
      EXPECT_EQ(waits, WaitsAfterTap(button, false));
    }
  }
  EXPECT_GT(waited_, 0);
}

}  // namespace
}  // namespace game
