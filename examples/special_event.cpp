/*
 * Shows the screens and lobby tiles of a special event from bundle folders on disk. SetEvent puts
 * the configuration, the texts and the player's progress in place under one event id; then a
 * layout is read, instantiated and given that same id. SetEvent therefore runs before a screen is
 * opened, and entries change the progress it returns to show other stages. Modals go through
 * OpenEventScreen, while tiles are placed inside a lobby screen that another example has opened.
 */
#include "competitions/special/special_event.h"
#include "examples/special_event.h"

#include "account/config_manager.h"
#include "competitions/special_event_tiles.h"
#include "engine/files.h"
#include "engine/layout.h"
#include "engine/resources.h"
#include "examples/example.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "wire/economy/purchase.h"

// The screens of a special event come in bundles; these are the ones that the game server offers.
namespace examples {
namespace {

using wire::GameCurrencyType;

// The key that ties things together: the configuration, the user's progress and the opened screen
// must all use it. The bundleID "baron" is a separate value.
constexpr const char* kEvent = "baron-1";

// The file name is glued to a prefix, so "prefabs.bundle/KTMGameModal.xml" is read from
// "special_event_prefabs.bundle/KTMGameModal.xml" inside the event's folder. If nothing could be
// read, value() throws.
std::string ReadBundle(const std::string& file) {
  return engine::files::Read(engine::resources::Folder() +
                             "../server/bundles/special_event_baron/special_event_" + file)
      .value();
}

// Returns a reference into the current user's data, so what a caller assigns to it is what the
// screen finds later. The free rewards, paid rewards and levelHP have five entries each and should
// keep equal lengths.
wire::SpecialEventUserData& SetEvent() {
  wire::SpecialEventData event{
      .bundleID = "baron",
      .freeRewards = {wire::LevelReward{500, GameCurrencyType::Gold},
                      wire::LevelReward{5, GameCurrencyType::Gem},
                      wire::LevelReward{2, GameCurrencyType::Chest},
                      wire::LevelReward{3'600, GameCurrencyType::Boost},
                      wire::LevelReward{5'000, GameCurrencyType::Gold}},
      .paidRewards = {wire::LevelReward{2'000, GameCurrencyType::Gold},
                      wire::LevelReward{20, GameCurrencyType::Gem},
                      wire::LevelReward{5, GameCurrencyType::Chest},
                      wire::LevelReward{20'000, GameCurrencyType::Gold},
                      wire::LevelReward{1, GameCurrencyType::ItemDice, "73"}},
      .levelHP = {100, 250, 500, 1'500, 3'000},
      .primaryAmmoHP = 25,
      .secondaryAmmoHP = 60,
      .endTimeDuration = 194'400,
      .rpPkgId = {.currency = "USD", .cost = "4.99", .pkgId = "pass"},
      .ammoPkgIds = {
          wire::StoreOption{.currency = "USD", .cost = "4.99", .pkgId = "ammo", .grant = 40}}};
  // The same length as endTimeDuration above, so change both together: 194'400 seconds are two
  // days and six hours.
  event.endTime = game::YRTime::UtcAfter(194'400);
  wire::SpecialEventConfig config;
  config.events[kEvent] = event;
  game::The<game::ConfigManager>().UpdateSpecialEventConfig(config);
  LoadEventTexts();
  auto& progress = game::CurrentUser().specialEventData[kEvent].Make();
  // The whole progress is replaced, so leftovers of an earlier example vanish. With 1'120 points
  // the levels at 100, 250 and 500 are passed but not the one at 1'500, which agrees with three
  // rewards to collect.
  progress = {.primaryAmmo = 23, .secondaryAmmo = 8, .points = 1'120, .rewardsToCollect = 3};
  return progress;
}

void Open(const char* name, const std::any& extra = {}) { OpenEventScreen(name, kEvent, extra); }

// Where the lobby puts what it shows of the event.
void ShowTile(const char* name, engine::Object& place) {
  std::string file = "prefabs.bundle/" + std::string(name) + ".xml";
  engine::Object& tile = engine::Instantiate(engine::layout::Parse(ReadBundle(file), file), &place);
  // Puts the tile ahead of whatever the place already holds.
  tile.SetSiblingIndex(0);
  // The result of Get is used unchecked, so the layout must carry a SpecialEventTile. Only the id
  // is passed, which is why SetEvent has to come earlier.
  tile.Get<game::SpecialEventTile>()->SetInfo(kEvent);
}

const Examples specialEvent = {
    {"KTMEventTile",
     [] {
       // The page is opened first because the tile's place is searched by name in the current
       // world.
       Examples::Find("EventsPage")->open();
       SetEvent();
       ShowTile("KTMEventTile", *engine::World::Current()->FindByName("specialEventTiles"));
     }},
    {"KTMLobbyTile",
     [] {
       Examples::Find("HomeScene")->open();
       SetEvent();
       engine::Object& strip = *engine::World::Current()->FindByName("strip");
       ShowTile("KTMLobbyTile", *strip.Find("content"));
       ShowTile("KTMAmmoSaleIcon", *engine::World::Current()->FindByName("ammoSale"));
     }},
    // In the first days, and where the event has no tile.
    {"KTMLobbyIcon",
     [] {
       Examples::Find("HomeSceneOffers")->open();
       SetEvent();
       ShowTile("KTMLobbyIcon", *engine::World::Current()->FindByName("eventIcon"));
     }},
    // Before the first shot.
    {"KTMGameModalNew",
     [] {
       // Assigning a whole value resets the fields that aren't named, so the secondary ammo,
       // points and rewards from SetEvent are gone.
       SetEvent() = {.primaryAmmo = 5};
       Open("KTMGameModal");
     }},
    {"KTMGameModal",
     [] {
       SetEvent();
       Open("KTMGameModal");
     }},
    {"KTMGameModalWon",
     [] {
       // 4'000 points lie beyond the last level at 3'000, so all five rewards wait.
       SetEvent() = {.points = 4'000, .rewardsToCollect = 5};
       Open("KTMGameModal");
     }},
    {"KTMRewardModal",
     [] {
       // Changes one field only; the ammo and the points stay as SetEvent left them.
       SetEvent().rewardsToCollect = 2;
       Open("KTMRewardModal");
     }},
    {"KTMRulesModal",
     [] {
       SetEvent();
       Open("KTMRulesModal");
     }},
    {"KTMTeaserModal",
     [] {
       SetEvent();
       Open("KTMTeaserModal");
     }},
    {"KTMAmmoSale",
     [] {
       SetEvent();
       Open("KTMAmmoSale");
     }},
    {"KTMRPPurchase",
     [] {
       SetEvent();
       Open("KTMRPPurchase");
     }},
    {"KTMAmmoPurchase",
     [] {
       SetEvent();
       // std::any keeps the exact type, so the screen can take this out only as a
       // SpecialEventAmmoPurchaseAck.
       Open("KTMAmmoPurchase", wire::SpecialEventAmmoPurchaseAck{40, 40, kEvent});
     }},
    {"KTMRPPurchaseSuccess",
     [] {
       SetEvent();
       Open("KTMRPPurchaseSuccess", wire::SpecialEventRPPurchaseAck{true, 30, 15, kEvent});
     }},
};

}  // namespace

void LoadEventTexts() {
  game::The<game::LocaleManager>().AddLocaleJSON("baron",
                                                 ReadBundle("material.bundle/event-locale.json"));
}

void OpenEventScreen(const std::string& name, const std::string& eventID, const std::any& extra) {
  std::string file = "prefabs.bundle/" + name + ".xml";
  engine::Object& made = engine::Instantiate(engine::layout::Parse(ReadBundle(file), file));
  game::The<game::ModalManager>().ShowModal(made);
  // The modal is shown first and then given its event. A layout without a SpecialEventModal is
  // still shown, but the id and extra go unused.
  if (auto* modal = made.Get<game::SpecialEventModal>()) modal->Open(eventID, extra);
}

}  // namespace examples
