/*
 * Registers scenes that hold nothing but a full-size layer for dialogs, under the names of the
 * real ones, and starts in the lobby.
 */
#include "tests/support/game/game_fixture.h"

namespace game {

void DefineEmptyScene(tests::Harness& game, const std::string& name) {
  game.world.DefineScene(name, [](World& world) {
    Object& layer = world.AddRoot("Layer");
    layer.SetAnchors({0, 0}, {1, 1});
    layer.tag = "ModalLayer";
  });
}

void OpenEmptyLobby(tests::Harness& game) {
  for (const char* name : {"HomeScene", "GameScene"}) DefineEmptyScene(game, name);
  game.LoadScene("HomeScene");
}

}  // namespace game
