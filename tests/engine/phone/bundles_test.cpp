/*
 * Bundles fetches a list of archives, downloads those asked for, compares them with the list and
 * keeps them on disk for later runs. A fake network collects the requests, and the tests answer
 * them by hand. Initialize has to succeed before Get can deliver; both report through Answers tied
 * to the owner. Part of the work runs on another thread, so the tests wait in real time while they
 * run frames. The last tests need no server: they cover the archive and list formats and the
 * lookup inside an open bundle.
 */
#include "engine/bundles.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/crypto.h"
#include "engine/files.h"
#include "engine/label.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"

namespace tests {
namespace {

using engine::Bundle;
using engine::Bundles;
using Loaded = std::shared_ptr<const Bundle>;

constexpr const char* kServer = "https://example.org/bundles/";

class BundlesTest : public testing::Test {
 protected:
  // A server's bundle with one text, and its place in the list.
  void Offer(const std::string& name, const std::string& text) {
    archives[name] = engine::PackBundle({{"Assets/text.txt", text}});
    // The digest and size are those of the packed archive. StartOnline sends the list as it
    // stands, so offers have to come before it.
    manifest[name] = {engine::crypto::Sha256(archives[name]), archives[name].size()};
  }

  void Start() {
    // Calling Start again replaces the old Bundles but leaves the disk as it is, which imitates a
    // later run of the game.
    bundles = std::make_unique<Bundles>(owner, kServer);
    // Empty means that no answer has come yet, which is different from false.
    started.reset();
    bundles->Initialize({owner, [this](bool success) { started = success; }});
  }
  void StartOnline() {
    Start();
    phone.http.gets.back().answer({200, engine::WriteManifest(manifest), ""});
    game.RunUntil([this] { return started.has_value(); });
    // The request for the list is removed, so what turns up in gets from here on is a request for
    // an archive.
    phone.http.gets.clear();
  }

  void Get(const std::string& name) {
    bundles->Get(name, {owner, [this](const Loaded& bundle) { got.push_back(bundle); }});
  }
  // Works in real time, because another thread takes part.
  template <class Condition>
  void WaitFor(Condition holds) {
    for (int i = 0; i < 2000 && !holds(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      game.Run();
    }
    ASSERT_TRUE(holds());
  }
  void ServeNext(const std::string& archive) {
    WaitFor([this] { return !phone.http.gets.empty(); });
    auto get = phone.http.gets.front();
    // The request is copied and removed before it is answered, so a new request made in response
    // cannot disturb it or be erased in its place.
    phone.http.gets.erase(phone.http.gets.begin());
    requested.push_back(get.request);
    get.answer({200, archive, ""});
  }

  // The order matters: phone and owner are built from game, and since members are destroyed in
  // reverse, bundles goes before all three.
  Harness game;
  FakePhone phone{game.world};
  engine::Component& owner = game.world.AddRoot("owner").Add<engine::Label>();
  std::map<std::string, std::string> archives;
  engine::BundleManifest manifest;
  std::unique_ptr<Bundles> bundles;
  std::optional<bool> started;
  std::vector<Loaded> got;
  std::vector<std::string> requested;
};

TEST_F(BundlesTest, DownloadOnceForAllWhoAskAndForLaterRuns) {
  Offer("special_event_7/special_event_prefabs", "seven");
  StartOnline();
  EXPECT_EQ(started, true);
  Get("special_event_7/special_event_prefabs");
  // The second call joins the download that the first one began: one served request answers both,
  // with the same object.
  Get("special_event_7/special_event_prefabs");
  ServeNext(archives.begin()->second);
  WaitFor([this] { return got.size() == 2; });
  ASSERT_TRUE(got[0]);
  EXPECT_EQ(got[0], got[1]);
  EXPECT_EQ(got[0]->Read("text"), "seven");
  EXPECT_EQ(requested,
            (std::vector<std::string>{
                "https://example.org/bundles/Android/special_event_7/special_event_prefabs"}));

  // Without a network the last list and the kept archives serve.
  got.clear();
  Start();
  // Status 0 stands for no connection. Initialize still succeeds, because the list from the first
  // run was kept.
  phone.http.gets.back().answer({0, "", "no network"});
  WaitFor([this] { return started.has_value(); });
  EXPECT_EQ(started, true);
  phone.http.gets.clear();
  Get("special_event_7/special_event_prefabs");
  WaitFor([this] { return got.size() == 1; });
  ASSERT_TRUE(got[0]);
  EXPECT_TRUE(phone.http.gets.empty());
}

TEST_F(BundlesTest, RefuseWhatTheListDoesNotVouchFor) {
  Offer("chests", "good");
  StartOnline();
  Get("chests");
  std::string forged = archives["chests"];
  // The length stays the same, so the size in the list still fits and the digest has to give the
  // forgery away. A wrong archive is not asked for again: one served request ends in a null
  // bundle.
  forged.back() = 'X';
  ServeNext(forged);
  WaitFor([this] { return got.size() == 1; });
  EXPECT_FALSE(got[0]);

  // Neither name is in the list, so both are answered with null although no request is served.
  Get("../chests");
  Get("unknown");
  game.Run();
  EXPECT_EQ(got.size(), 3u);
  EXPECT_FALSE(got[1] || got[2]);

  // What is damaged on the disk is fetched again.
  Get("chests");
  ServeNext(archives["chests"]);
  WaitFor([this] { return got.size() == 4; });
  EXPECT_TRUE(got[3]);
  for (auto& file : std::filesystem::recursive_directory_iterator(engine::files::DataFolder())) {
    // Archives are kept under their digest, which is how the test finds the one to damage.
    if (file.path().filename() == manifest["chests"].digest) {
      ASSERT_TRUE(engine::files::Write(file.path(), forged));
    }
  }
  // This lets go of the test's last hold on the bundle, so the next Get has to turn to the damaged
  // copy on disk and then to the server.
  got.clear();
  Get("chests");
  ServeNext(archives["chests"]);
  WaitFor([this] { return got.size() == 1; });
  EXPECT_TRUE(got[0]);
}

TEST_F(BundlesTest, TryAgainAfterAFailureButNotForEver) {
  Offer("chests", "text");
  StartOnline();
  Get("chests");
  // Two failures lead to a new request each. The third ends the attempts with a null bundle and
  // leaves no request behind.
  for (int i = 0; i < 3; ++i) {
    WaitFor([this] { return !phone.http.gets.empty(); });
    EXPECT_TRUE(got.empty());
    auto get = phone.http.gets.back();
    phone.http.gets.clear();
    get.answer({503, "", ""});
  }
  WaitFor([this] { return got.size() == 1; });
  EXPECT_FALSE(got[0]);
  EXPECT_TRUE(phone.http.gets.empty());
}

TEST_F(BundlesTest, NeedAListFromAServerThatIsProven) {
  Start();
  phone.http.gets.back().answer({200, "not a list", ""});
  game.RunUntil([this] { return phone.http.gets.size() == 2; });
  // This asks whether started is empty, not whether it is false: after a bad list Initialize asks
  // again by itself and reports nothing yet.
  EXPECT_FALSE(started);
  phone.http.gets.back().answer({200, engine::WriteManifest(manifest), ""});
  game.RunUntil([this] { return started.has_value(); });
  EXPECT_EQ(started, true);

  size_t asked = phone.http.gets.size();
  Bundles open(owner, "http://example.org/bundles");
  started.reset();
  open.Initialize({owner, [this](bool success) { started = success; }});
  game.Run();
  // An address without https is refused with false, before a request is made.
  EXPECT_EQ(started, false);
  EXPECT_EQ(phone.http.gets.size(), asked);
}

TEST_F(BundlesTest, DestroyingItEndsWhatIsOnItsWay) {
  Offer("chests", "text");
  Offer("dice12", "text");
  StartOnline();
  Get("chests");
  WaitFor([this] { return !phone.http.gets.empty(); });
  Get("dice12");
  // The owner still lives, so its Answers are still wanted. It is the end of Bundles that must
  // silence both the request on its way and the one behind it.
  bundles.reset();
  phone.http.gets[0].answer({200, archives["chests"], ""});
  game.Run(0.2f);
  EXPECT_TRUE(got.empty());
}

TEST(BundleArchives, DamagedOnesAreRefusedWhole) {
  std::string archive = engine::PackBundle({{"a/b.txt", "text"}, {"c", ""}});
  auto files = engine::UnpackBundle(archive);
  ASSERT_TRUE(files);
  EXPECT_EQ((*files)["a/b.txt"], "text");
  EXPECT_EQ(files->size(), 2u);
  size_t whole = 0;
  // An archive does not tell how many files it should hold, so unpacking cannot notice a cut
  // between two of them. The size and digest in the list have to.
  for (size_t size = 0; size < archive.size(); ++size) {
    // Copied, so that the sanitizer sees a step too far.
    std::string cut = archive.substr(0, size);
    whole += engine::UnpackBundle(cut).has_value();
  }
  // Cut between two files it is a smaller archive.
  EXPECT_EQ(whole, 2u);
  // PackBundle takes these names as they are; it is UnpackBundle that refuses them, and with them
  // the whole archive.
  for (const char* name : {"", "/a", "a/", "../a", "a/../b", "a b", "a\\b"}) {
    EXPECT_FALSE(engine::UnpackBundle(engine::PackBundle({{name, "x"}}))) << name;
  }

  std::string digest(64, 'a');
  // A line is a digest of 64 digits, a size, a name and a line break, and one bad line spoils the
  // list. The first example lacks just the line break.
  for (const std::string& bad :
       {digest + " 1 name", digest + " x name\n", digest + " 1 ../name\n", digest + " -1 a\n",
        std::string("short 1 name\n"), std::string("\n"), digest + "\n"}) {
    EXPECT_FALSE(engine::ReadManifest(bad)) << bad;
  }
}

TEST(BundleFilesOfAllKinds, AreFoundByNameOrPath) {
  Harness game;
  auto bundle = Bundle::Open(
      "event",
      engine::PackBundle({{"Prefabs/KTMLobbyIcon.xml", "<Label text='hello'/>"},
                          {"Prefabs/Broken.xml", "<NoSuchThing/>"},
                          {"Sprites/tile.svg",
                           "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='8'/>"}}));
  ASSERT_TRUE(bundle);
  engine::Instantiate(bundle->FindTemplate("KTMLobbyIcon"));
  EXPECT_TRUE(game.Shows("hello"));
  EXPECT_EQ(bundle->FindSprite("tile.svg").Size().y, 8);
  // With or without folder and ending, the name leads to the same sprite.
  EXPECT_EQ(bundle->FindSprite("Sprites/tile.svg"), bundle->FindSprite("tile"));
  EXPECT_FALSE(bundle->FindSprite("missing"));
  EXPECT_FALSE(bundle->FindTemplate("Broken"));
  // Two lookups failed, but there is one error: a missing file is an ordinary answer, a broken one
  // is reported.
  EXPECT_EQ(game.TakeErrors().size(), 1u);
}

}  // namespace
}  // namespace tests
