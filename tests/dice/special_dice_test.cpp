#include <chrono>
#include <map>
#include <thread>

#include "engine/animator.h"
#include "engine/bundle_archive.h"
#include "engine/crypto.h"
#include "engine/files.h"
#include "engine/resources.h"
#include "engine/settings.h"
#include "examples/example.h"
#include "foundation/asset_manager.h"
#include "play/board/dice.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"

namespace game {
namespace {

// A dice that is downloaded together with its animation.
class SpecialDice : public testing::Test {
 protected:
  SpecialDice() {
    examples::SetStage(game.world);
    settings::Set("bundles_ludo", "https://example.org/bundles/");
    std::string layout = resources::Folder() + "screens/Dice/Special/dice73_anim.xml";
    archives["dice73"] = PackBundle({{"dice73_anim.xml", files::Read(layout).value()}});
    manifest["dice73"] = {crypto::Sha256(archives["dice73"]), archives["dice73"].size()};
    The<AssetManager>().Initialize();
    ServeUntil([] { return The<AssetManager>().IsInitialized(); });
    dice = game.Open("Table/Dice").Get<Dice>();
    dice->LoadDice("73");
    ServeUntil([&] { return Animation() != nullptr; });
  }
  // Other threads take part.
  template <class Condition>
  void ServeUntil(Condition holds) {
    for (int i = 0; i < 5000 && !holds(); ++i) {
      for (auto& get : std::exchange(phone.http.gets, {})) {
        std::string name = get.request.substr(get.request.rfind('/') + 1);
        bool isKnown = archives.contains(name);
        get.answer({200, isKnown ? archives[name] : WriteManifest(manifest), ""});
      }
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      game.Run();
    }
    ASSERT_TRUE(holds());
  }
  Animator* Animation() { return dice->Owner().GetInChildren<Animator>(); }

  tests::Harness game;
  tests::FakePhone phone{game.world};
  BundleManifest manifest;
  std::map<std::string, std::string> archives;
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
