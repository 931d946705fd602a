/*
 * Fetches what the running special events need once the player's data has arrived. A routine waits
 * for the asset manager, loads each bundle, announces each event and then either asks for the
 * goods of the stored configuration or requests a new configuration. An SEC answer gets its times
 * turned into moments, has its goods fetched too and is then stored and announced. Two more
 * listeners turn a bought pass or bought ammunition into a dialog for the lobby and tell open
 * screens about it.
 */
#include <algorithm>
#include <functional>

#include "account/answer_dispatch.h"
#include "account/config_manager.h"
#include "account/moments.h"
#include "account/user_manager.h"
#include "competitions/modals.h"
#include "competitions/special/special_event.h"
#include "economy/moments.h"
#include "economy/purchase_manager.h"
#include "foundation/asset_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "lobby/popups.h"
#include "net/network.h"
#include "wire/account/user_payload.h"
#include "wire/competitions/special_event.h"
#include "wire/economy/purchase.h"

// Special events bring their own pictures, texts and goods.
namespace game {
namespace {

using EventsByBundle = wire::OrderedMap<wire::Text, wire::List<wire::Text>>;

constexpr float kPeriod = 0.5f;

// bind_front keeps its own copy of the bundle ID, so the texts may arrive after the caller's
// string is gone.
void LoadBundles(UserManager& users, AssetManager& assets, const std::string& bundleID) {
  assets.LoadSpecialEventMaterials(bundleID);
  assets.GetSpecialEventMaterials(bundleID, {users, std::bind_front(AddEventTexts, bundleID)});
  assets.LoadSpecialEventPrefabs(bundleID);
}

void Announce(const std::string& bundleID, const std::string& eventID) {
  EventDataSpecialTile tile;
  tile.bundleID = bundleID;
  tile.eventID = eventID;
  Raise("special-event-downloaded", tile);
}

// The stored configuration will do only if it has every running event: with A stored and A and B
// running, this is false. The test for an empty list is needed because all_of is true for one.
bool Describes(const wire::SpecialEventConfig* config, const wire::List<wire::Text>& events) {
  return config && !events.empty() && std::ranges::all_of(events, [&](const wire::Text& event) {
           return config->events.contains(event);
         });
}

// Collects the ammunition packages and the pass of each event. Entries without data are skipped,
// and without products no request is made.
void SellGoods(const wire::SpecialEventConfig& config) {
  std::vector<std::string> products;
  for (const auto& [id, event] : config.events) {
    if (!event) continue;
    for (const wire::StoreOption& option : event->ammoPkgIds) products.push_back(option.pkgId);
    products.push_back(event->rpPkgId.pkgId);
  }
  if (!products.empty()) The<PurchaseManager>().FetchAdditionalProducts(products);
}

// Fetches what the running special events bring along.
Routine LoadSpecialEvent(UserManager& users) {
  // Ends with the login that it belongs to.
  Ref<UserData> player = users.userData.get();
  auto& assets = The<AssetManager>();
  auto& configs = The<ConfigManager>();
  while (player && !assets.IsInitialized()) co_await Seconds(kPeriod);
  if (!player) co_return;

  // Read after the wait, so that these are the events known by then.
  EventsByBundle bundles = player->activeSpecialEvents;
  auto all = wire::List<wire::Text>::Empty();
  for (const auto& [bundleID, events] : bundles) {
    LoadBundles(users, assets, bundleID);
    for (const wire::Text& event : events) {
      all.push_back(event);
      Announce(bundleID, event);
    }
  }
  const wire::SpecialEventConfig* config = configs.GetSpecialEventConfig();
  if (Describes(config, all)) {
    SellGoods(*config);
  } else {
    // The old configuration goes before the request, so nobody works with it while the answer is
    // on its way.
    configs.RemoveSpecialEventConfig();
    Network::Send("us", "GSEC", all);
  }
}

// An answer with an error leaves the stored configuration as it is.
void OnSpecialEvents(const wire::SpecialEvent& answer) {
  if (answer.errorCode != 0) return;
  wire::SpecialEventConfig config{.events = answer.events, .version = answer.version};
  for (auto& [id, event] : config.events) {
    wire::SpecialEventData& data = Need(event);
    // Durations count from the arrival of the answer, so they are turned into fixed moments right
    // here.
    data.startTime = YRTime::UtcAfter(data.startTimeDuration);
    data.endTime = YRTime::UtcAfter(data.endTimeDuration);
  }
  // Must come before the configuration is moved away in the next step.
  SellGoods(config);
  The<ConfigManager>().UpdateSpecialEventConfig(std::move(config));
  // Goes through the answer because `config` has been moved from. Storing comes first, so that
  // whoever hears this can find the new data.
  for (const auto& [id, event] : answer.events) Announce(event->bundleID, id);
}

const AnswerHandlers specialEventAnswers = {{"SEC", Decoded<OnSpecialEvents>}};

const Hearer loadEvents(playerFetched, [](const wire::UserPayload& payload) {
  auto& users = The<UserManager>();
  if (!payload.activeSpecialEvents.empty()) users.Run(LoadSpecialEvent(users));
});

// The lambda copies the reward and the type, so it can run after the payload is gone.
void ShowPurchase(SpecialEventPrefabType type, const auto& reward) {
  auto open = [=] { modals::OpenSpecialEventModal(reward.eventID, type, reward); };
  ShowInLobby(WaitlistType::PurchaseComplete, open, Priority::NORMAL, true);
}

const Hearer showPass(eventPassBought, [](const wire::SpecialEventRPPurchaseAck& reward) {
  The<ModalManager>().CloseModalByName("KTMRPPurchase");
  ShowPurchase(SpecialEventPrefabType::KTMRPPurchaseSuccess, reward);
  // The pass raises the ammunition event as well, so open screens refresh their counts besides the
  // state of the pass.
  Raise("special-event-ammo-update");
  Raise("special-event-rp-purchased");
});

const Hearer showAmmo(eventAmmoBought, [](const wire::SpecialEventAmmoPurchaseAck& reward) {
  The<ModalManager>().CloseModalByName("KTMAmmoSale");
  ShowPurchase(SpecialEventPrefabType::KTMAmmoPurchase, reward);
  Raise("special-event-ammo-update");
});

}  // namespace
}  // namespace game
