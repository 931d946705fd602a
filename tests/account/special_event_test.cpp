/*
 * Checks when special events are announced and which of them the game asks the server about. The
 * fixture keeps a payload of two bundles with three events and records each announcement as
 * "bundle/event". Answering "UG" with that payload starts the work, but announcements wait until
 * the AssetManager is initialized; ServeBundles plays the web server for that.
 */
#include <gmock/gmock.h>

#include "account/config_manager.h"
#include "engine/bundle.h"
#include "engine/crypto.h"
#include "engine/settings.h"
#include "foundation/asset_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/locale_manager.h"
#include "foundation/yr_time.h"
#include "tests/support/game/player.h"
#include "wire/competitions/special_event.h"

namespace game {
namespace {

using testing::ElementsAre;

class SpecialEventTest : public LoggedIn {
 protected:
  SpecialEventTest() {
    engine::settings::Set("bundles_ludo", "https://example.org/");
    payload.activeSpecialEvents = {{"cannon", {"cannon-1", "cannon-2"}}, {"moon", {"moon-1"}}};
    Listen("special-event-downloaded", [this](const EventData* data) {
      const auto& tile = *PayloadOf<EventDataSpecialTile>(data);
      announced.push_back(tile.bundleID + "/" + tile.eventID);
    });
  }
  ~SpecialEventTest() override { engine::settings::Set("bundles_ludo", ""); }

  void Know(std::initializer_list<const char*> events) {
    wire::SpecialEventConfig config;
    for (const char* event : events) {
      config.events[event] =
          wire::SpecialEventData{.endTimeDuration = 1e6f, .endTime = YRTime::UtcAfter(1e6)};
    }
    ConfigManager::Instance()->UpdateSpecialEventConfig(config);
  }
  // The list of bundles arrives, and whatever is asked for next.
  void ServeBundles() {
    const std::string materials = "special_event_cannon/special_event_material";
    std::string archive = engine::PackBundle(
        {{"event-locale.json", R"({"version":1,"tags":[{"k":"CANNON","en":"Fire!"}]})"}});
    // The manifest carries the real hash and size of the archive, so the download matches its
    // entry.
    engine::BundleManifest manifest{{materials, {engine::crypto::Sha256(archive), archive.size()}}};
    for (int i = 0; i < 500; ++i) {
      // Takes the pending requests out of the list before answering, since an answer may add new
      // ones; those wait for the next round. The short sleep gives work outside this thread time
      // to finish.
      for (auto& get : std::exchange(phone.http.gets, {})) {
        get.answer({200, get.request.ends_with(materials) ? archive : WriteManifest(manifest), ""});
      }
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      game.Run();
    }
  }

  wire::UserPayload payload = RichPayload();
  std::vector<std::string> announced;
};

TEST_F(SpecialEventTest, BringsItsTextsAndAsksForWhatIsUnknown) {
  Know({"cannon-1", "moon-1"});
  sent.clear();
  AssetManager::Instance()->Initialize();
  Answer("UG", payload);
  EXPECT_THAT(announced, ElementsAre());
  ServeBundles();
  EXPECT_THAT(announced, ElementsAre("cannon/cannon-1", "cannon/cannon-2", "moon/moon-1"));
  // cannon-2 alone is unknown, yet the question names the three events of the payload.
  EXPECT_THAT(Sent<wire::List<wire::Text>>("GSEC"), ElementsAre("cannon-1", "cannon-2", "moon-1"));
  EXPECT_EQ(LocaleManager::Instance()->GetEventLocaleString("cannon", "CANNON"), "Fire!");
}

TEST_F(SpecialEventTest, KnownEventsNeedNoQuestion) {
  AssetManager::Instance()->initialized = true;
  for (bool known : {true, false}) {
    sent.clear();
    known ? Know({"cannon-1", "cannon-2", "moon-1"}) : Know({});
    Answer("UG", payload);
    EXPECT_EQ(SentCodes().find("GSEC") == std::string::npos, known);
  }
  // A bundle without events is no event.
  payload.activeSpecialEvents = {{"cannon", {}}};
  announced.clear();
  Answer("UG", payload);
  EXPECT_THAT(announced, ElementsAre());
  EXPECT_TRUE(Sent<wire::List<wire::Text>>("GSEC").empty());
}

TEST_F(SpecialEventTest, WaitingEndsWithTheLogin) {
  Answer("UG", payload);
  // The first answer is still waiting for the assets when the player is dropped, so it must not be
  // announced once they are ready. Only the second answer is: two cannon events and one moon event
  // make 3.
  users.Reload();
  sent.clear();
  AssetManager::Instance()->initialized = true;
  game.Run(2);
  EXPECT_THAT(announced, ElementsAre());
  EXPECT_EQ(SentCodes(), "");
  Answer("UG", payload);
  EXPECT_EQ(announced.size(), 3u);
}

}  // namespace
}  // namespace game
