#pragma once

#include <memory>
#include <string>

#include "account/user_manager.h"
#include "foundation/modal_manager.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"

namespace game {

// A scene with nothing but room for modals, on a phone that answers as the test likes.
class GameFixture : public testing::Test {
 protected:
  GameFixture() {
    auto build = [](World& world) {
      Object& layer = world.AddRoot("Layer");
      layer.SetAnchors({0, 0}, {1, 1});
      layer.tag = "ModalLayer";
    };
    player.world.DefineScene("HomeScene", build);
    player.world.DefineScene("GameScene", build);
    player.LoadScene("HomeScene");
  }

  ModalManager& Modals() { return *ModalManager::Instance(); }

  tests::Harness player;
  tests::FakePhone phone{player.world};
};

}  // namespace game
