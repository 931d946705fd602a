/*
 * Prepares the special events of the logged-in player: waits for the asset manager, requests the
 * materials and prefabs of each bundle, and announces each event. Then it compares the event
 * configuration at hand with the active events. If it covers them, their goods are fetched for the
 * store; otherwise it is dropped and requested anew from the server.
 */
#include <algorithm>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/purchase_manager.h"
#include "engine/bundle.h"
#include "foundation/asset_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/locale_manager.h"
#include "net/network.h"
#include "wire/account/special_event.h"

// Special events bring their own pictures, texts and goods.
namespace game {
namespace {

using EventsByBundle = wire::OrderedMap<wire::Text, wire::List<wire::Text>>;

// Seconds between two looks at whether the asset manager is ready.
constexpr float kPeriod = 0.5f;

// The callback captures its own copy of the id, since it may run after this function has returned.
void LoadBundles(UserManager& users, AssetManager& assets, const std::string& bundleID) {
  assets.LoadSpecialEventMaterials(bundleID);
  assets.GetSpecialEventMaterials(
      bundleID, {users, [bundleID](const AssetManager::BundlePointer& materials) {
                   // A bundle without materials or without this file adds no texts; its prefabs
                   // are requested all the same.
                   auto texts = materials ? materials->Read("event-locale.json") : std::nullopt;
                   if (texts) The<LocaleManager>().AddLocaleJSON(bundleID, *texts);
                 }});
  assets.LoadSpecialEventPrefabs(bundleID);
}

void Announce(const std::string& bundleID, const std::string& eventID) {
  EventDataSpecialTile tile;
  tile.bundleID = bundleID;
  tile.eventID = eventID;
  Raise("special-event-downloaded", tile);
}

// The test for emptiness is needed because all_of is true for an empty list. With events a and b,
// a configuration that knows just a does not count.
bool Describes(const wire::SpecialEventConfig* config, const wire::List<wire::Text>& events) {
  return config && !events.empty() && std::ranges::all_of(events, [&](const wire::Text& event) {
           return config->events.contains(event);
         });
}

// Events without data are skipped. One with two ammo packages gives three products: the two and
// its rpPkgId.
void SellGoods(const wire::SpecialEventConfig& config) {
  std::vector<std::string> products;
  for (const auto& [id, event] : config.events) {
    if (!event) continue;
    for (const wire::StoreOption& option : event->ammoPkgIds) products.push_back(option.pkgId);
    products.push_back(event->rpPkgId.pkgId);
  }
  The<PurchaseManager>().FetchAdditionalProducts(products);
}

}  // namespace

Routine UserManager::LoadSpecialEvent() {
  // Ends with the login that it belongs to.
  Ref<UserData> player = userData.get();
  auto& assets = The<AssetManager>();
  auto& configs = The<ConfigManager>();
  while (player && !assets.IsInitialized()) co_await Seconds(kPeriod);
  // The wait also ends when the player is gone, so this must be asked before the first use.
  // Nothing below waits again.
  if (!player) co_return;

  EventsByBundle bundles = player->activeSpecialEvents;
  auto all = wire::List<wire::Text>::Empty();
  for (const auto& [bundleID, events] : bundles) {
    LoadBundles(*this, assets, bundleID);
    for (const wire::Text& event : events) {
      all.push_back(event);
      Announce(bundleID, event);
    }
  }
  const wire::SpecialEventConfig* config = configs.GetSpecialEventConfig();
  if (Describes(config, all)) {
    SellGoods(*config);
  } else {
    // `config` may point to what is removed here, so it must not be used after this.
    configs.RemoveSpecialEventConfig();
    Network::Send("us", "GSEC", all);
  }
}

}  // namespace game
