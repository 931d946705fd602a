/*
 * Plays the download server for asset bundles: packs the given files, lists them in a manifest and
 * answers the phone's requests from memory. Requests are answered only inside RunUntil, so a test
 * that waits for a download has to wait there.
 */
#include "tests/support/game/served_bundles.h"

#include <chrono>
#include <thread>
#include <utility>

#include "engine/crypto.h"
#include "engine/settings.h"
#include "foundation/asset_manager.h"

namespace tests {
namespace {

constexpr char kList[] = "Android";

}  // namespace

ServedBundles::ServedBundles(Harness& game, FakePhone& phone,
                             const std::map<std::string, engine::BundleFiles>& bundles)
    : game_(game), phone_(phone) {
  engine::BundleManifest list;
  for (const auto& [name, files] : bundles) {
    std::string archive = engine::PackBundle(files);
    // Hash and size are those of the packed archive, the same bytes that are served later.
    list[name] = {engine::crypto::Sha256(archive), archive.size()};
    files_[name] = archive;
  }
  files_[kList] = engine::WriteManifest(list);
  engine::settings::Set("bundles_ludo", "https://example.org/");
  auto& assets = game::The<game::AssetManager>();
  assets.Initialize();
  RunUntil([&] { return assets.IsInitialized(); });
}

void ServedBundles::RunUntil(const std::function<bool()>& holds) {
  for (int i = 0; i < 5000 && !holds(); ++i) {
    // The requests are taken out first, because an answer may lead to new ones, which then wait
    // for the next turn instead of changing the list under the loop.
    for (auto& get : std::exchange(phone_.http.gets, {})) {
      std::string name = get.request.substr(get.request.rfind('/') + 1);
      if (name != kList) downloaded.push_back(name);
      get.answer({200, files_[name], ""});
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    game_.Run();
  }
  ASSERT_TRUE(holds());
}

}  // namespace tests
