#pragma once

#include <gtest/gtest.h>

#include "account/user_data.h"
#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"

namespace game {

// The game on a phone that answers as the test likes.
class GameFixture : public testing::Test {
 protected:
  static ModalManager& Modals() { return The<ModalManager>(); }
  static bool IsOpen(const std::string& modal) { return Modals().IsModalOpenByName(modal); }

  tests::Harness game;
  tests::FakePhone phone{game.world};
};

// Where the examples open their screens, with a player of some weeks.
class OnStage : public GameFixture {
 protected:
  UserData& user = examples::SetStage(game.world);
};

// A scene with nothing but room for dialogs takes the place of the real one.
void DefineEmptyScene(tests::Harness& game, const std::string& name);
// The lobby and the table are such scenes from here on.
void OpenEmptyLobby(tests::Harness& game);

}  // namespace game
