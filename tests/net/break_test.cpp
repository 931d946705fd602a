// Every screen on a line that breaks at the moment of its question.

#include <gtest/gtest.h>

#include "engine/image.h"
#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "tests/net/relay.h"
#include "tests/support/game/online_player.h"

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
  Relay line{server.Port()};
  LineOfServer() { tests::GameServer::SetPort(line.Port()); }
};

TEST(Break, LeavesNoScreenWaiting) {
  LineOfServer server;
  tests::OnlineClient client;
  auto& world = client.screen.world;
  auto live = [&](float seconds) {
    for (float run = 0; run < seconds; run += client.screen.frame) {
      client.screen.Run();
      usleep(500);
    }
  };
  for (const examples::Example& example : examples::Examples::All()) {
    SCOPED_TRACE(example.name);
    server.line.Swallow();
    example.open();
    live(0.5f);
    std::string before = Waits(world);
    The<UserManager>().userGetDone = false;
    server.line.Break();
    client.Wait([] { return The<UserManager>().userGetDone; });
    live(3);
    EXPECT_EQ(Waits(world), "") << "before the break:\n" << before;
    client.screen.LoadScene("Stage");
  }
}

}  // namespace
}  // namespace game
