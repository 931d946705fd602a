/*
 * Asks the server for its picture bundles, opens them by name with the engine's own reader and
 * looks up sprites in them, so that a name the bundles lack shows up here.
 */
#include "server/picture_bundles.h"

#include <gtest/gtest.h>

#include "engine/bundle.h"
#include "tests/support/harness.h"

namespace {

TEST(PictureBundles, HaveAPictureForWhatTheGameAsksFor) {
  tests::Harness game;
  auto archives = server::PictureBundles();
  // A failed ASSERT leaves only this lambda, so the bundles after it are still checked.
  auto expectPictures = [&](const std::string& name, std::vector<std::string> pictures) {
    auto bundle = engine::Bundle::Open(name, archives[name]);
    ASSERT_TRUE(bundle) << name;
    for (const std::string& picture : pictures) {
      EXPECT_TRUE(bundle->FindSprite(picture)) << name << ": " << picture;
    }
  };
  for (const char* die : {"1", "28", "62", "82"}) {
    std::string name = std::string("dice") + die;
    expectPictures(name, {name + "_0", name + "_1", name + "_6", name + "_roll1", name + "_roll6"});
    expectPictures("dice_faces", {name + "_face"});
  }
  expectPictures("chests", {"chest_close_500_v2", "chest_open_25000_v2", "chest_close_wood"});
  expectPictures("gemislands", {"Driftwood", "Crystal"});
  expectPictures("rose", {"rose"});
}

}  // namespace
