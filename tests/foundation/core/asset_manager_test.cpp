/*
 * Plays the bundle server for the asset manager and checks what it downloads, caches and answers.
 * The fixture packs small bundles, lists their hashes and sizes in a manifest, and serves both
 * through a fake phone whose requests wait until a test answers them. Tests start the manager, ask
 * for bundles with completions that note the names they get, and pump frames until an expected
 * state is reached.
 */
#include "foundation/asset_manager.h"

#include "engine/bundle.h"
#include "engine/crypto.h"
#include "engine/settings.h"
#include "foundation/device_manager.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"

namespace game {
namespace {

using testing::Test;
using BundlePointer = AssetManager::BundlePointer;

class Assets : public Test {
 protected:
  Assets() {
    settings::Set("bundles_ludo", "https://example.org/bundles/");
    settings::Set("bundles_vesko", "https://example.org/vesko/bundles/");
    for (const char* name : {"dice_faces", "chests", "club_badges", "vault_animation",
                             "crypto_keys", "dice12", "special_event_7/special_event_prefabs"}) {
      archives_[name] = PackBundle({{"name.txt", name}});
      manifest_[name] = {crypto::Sha256(archives_[name]), archives_[name].size()};
    }
  }

  // Answers whatever is asked for until it holds. Other threads take part.
  template <class Condition>
  void ServeUntil(Condition holds) {
    // The limit turns a wait that would never end into a failure after some 2000 rounds. The short
    // sleep lets the other threads get on, and the frame lets their results arrive.
    for (int i = 0; i < 2000 && !holds(); ++i) {
      // Takes the whole list out first, since an answer may bring new requests while the loop is
      // running; those wait for the next round.
      for (auto& get : std::exchange(phone_.http.gets, {})) {
        // What follows "Android/", eight characters, is the bundle's name. For
        // ".../Android/Android" that is "Android" itself, which stands for the manifest.
        std::string name = get.request.substr(get.request.find("Android/") + 8);
        requested_.push_back(get.request);
        bool isList = name == "Android";
        get.answer({200, isList ? WriteManifest(manifest_) : archives_[name], ""});
      }
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      game_.Run();
    }
    // A fatal failure leaves just this method; the test that called it goes on.
    ASSERT_TRUE(holds());
  }
  void Start() {
    assets_->Initialize();
    // Six requests: the manifest and the five bundles that are fetched ahead.
    ServeUntil([this] { return assets_->IsInitialized() && requested_.size() == 6; });
    game_.Run(0.1f);
  }
  // Notes each answer in got_, with "none" for a null bundle, so that a refusal can be told from
  // silence.
  AssetManager::Completion Keep() {
    return {*assets_, [this](const BundlePointer& bundle) {
              got_.push_back(bundle ? bundle->Name() : "none");
            }};
  }

  // Must stay before phone_, which is built on its world: members are made in the order of their
  // declaration.
  tests::Harness game_;
  tests::FakePhone phone_{game_.world};
  BundleManifest manifest_;
  std::map<std::string, std::string> archives_;
  std::vector<std::string> requested_;
  std::vector<std::string> got_;
  AssetManager* assets_ = AssetManager::Instance();
};

TEST_F(Assets, WarmTheCacheAtTheStart) {
  assets_->GetDiceFaces(Keep());
  Start();
  const std::string folder = "https://example.org/bundles/Android/";
  EXPECT_EQ(requested_, (std::vector{folder + "Android", folder + "dice_faces", folder + "chests",
                                     folder + "club_badges", folder + "vault_animation",
                                     folder + "crypto_keys"}));
  // What was asked before the start has no answer; afterwards nothing is downloaded again.
  EXPECT_TRUE(got_.empty());
  requested_.clear();
  assets_->GetChest(Keep());
  ServeUntil([this] { return got_.size() == 1; });
  EXPECT_TRUE(requested_.empty());
}

TEST_F(Assets, ComeAsSoonAsTheServerCanBeReached) {
  assets_->Initialize();
  // An empty answer stands for a failed download. After one second the manager is still not ready;
  // later it asks again by itself, without a second Initialize.
  std::exchange(phone_.http.gets, {}).at(0).answer({});
  game_.Run(1);
  EXPECT_FALSE(assets_->IsInitialized());
  game_.Run(5);
  ServeUntil([this] { return assets_->IsInitialized(); });
}

TEST_F(Assets, ComeFromTheServerOfTheGame) {
  // Has to come before Initialize, which already asks at the address for the chosen game.
  DeviceManager::Instance()->SetGameType(wire::GameType::Vesko);
  assets_->Initialize();
  EXPECT_EQ(phone_.http.gets.at(0).request, "https://example.org/vesko/bundles/Android/Android");
}

TEST_F(Assets, AreNamedByIdsThatAreSafe) {
  Start();
  assets_->GetDice("12", Keep());
  assets_->GetSpecialEventPrefabs("7", Keep());
  // An empty id for an event or a gift brings no answer at all. GetDice does answer ids it
  // refuses, with null, so the total is 2 + 3 = 5 and not 7.
  assets_->GetSpecialEventPrefabs("", Keep());
  assets_->GetGift("", Keep());
  ServeUntil([this] { return got_.size() == 2; });
  for (const char* id : {"../7", "a/b", ""}) assets_->GetDice(id, Keep());
  ServeUntil([this] { return got_.size() == 5; });
  // The downloads may finish in any order, so the names are sorted before they are compared.
  std::ranges::sort(got_);
  EXPECT_EQ(got_, (std::vector<std::string>{"dice12", "none", "none", "none",
                                            "special_event_7/special_event_prefabs"}));
}

TEST_F(Assets, StayLoadedWhileSomebodyHasThem) {
  Start();
  // A weak pointer keeps nothing alive, so it shows whether somebody else still holds the bundle.
  // Reload must let go of it.
  std::weak_ptr<const Bundle> dice;
  assets_->GetDice("12", {*assets_, [&](const BundlePointer& bundle) { dice = bundle; }});
  ServeUntil([&] { return !dice.expired(); });
  assets_->LoadDice("12");
  game_.Run(0.2f);
  EXPECT_FALSE(dice.expired());
  assets_->Reload();
  EXPECT_TRUE(dice.expired());
}

// The login waits for the key, so a request must not get lost.
TEST_F(Assets, AnswerWhatTheyGiveUp) {
  Start();
  assets_->GetDice("12", Keep());
  assets_->Reload();
  EXPECT_FALSE(assets_->IsInitialized());
  // The answer is there after one more frame, as null, and comes exactly once.
  game_.Run();
  EXPECT_EQ(got_, std::vector<std::string>{"none"});
  assets_->Initialize();
  ServeUntil([this] { return assets_->IsInitialized(); });
}

}  // namespace
}  // namespace game
