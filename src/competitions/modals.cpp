/*
 * Opens the modals of the competitions, so callers need not know the modal classes. Most functions
 * just pass a name and arguments to ModalManager. Special events take a longer path: their layout
 * comes from a bundle, so the modal is either taken from the cache or made once the bundle is
 * there, and both ways end in Present.
 */
#include "competitions/modals.h"

#include "account/config_manager.h"
#include "competitions/big_bet/big_bet_modal.h"
#include "competitions/lb_event/lb_event_modals.h"
#include "competitions/league/league_info_modal.h"
#include "competitions/league/league_layer.h"
#include "competitions/league/league_modal.h"
#include "competitions/special/special_event.h"
#include "competitions/tournament/tournament_info_modal.h"
#include "engine/bundle.h"
#include "foundation/asset_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/paged_help.h"
#include "wire/competitions/special_event.h"

namespace game::modals {
namespace {

// Templates of other kinds do nothing.
void Present(Object& object, const std::string& eventID, const std::any& extra) {
  auto* modal = object.Get<SpecialEventModal>();
  // Showing comes before filling, and a modal that ModalManager declines to show is not filled.
  if (!modal || !The<ModalManager>().ShowModal(object)) return;
  // The id and the extra data are captured by value, so the callback can outlive this call.
  modal->FillWith([modal, eventID, extra] { modal->Open(eventID, extra); });
}

}  // namespace

void OpenLeagueModal() { The<ModalManager>().Open<LeagueModal>("LeagueModal"); }

void OpenLeagueInfoModal() { The<ModalManager>().Open<LeagueInfoModal>("LeagueInfoModal"); }

// The board and the last result share one layer; the second argument selects the page.
void OpenLeague() { The<ModalManager>().Open<LeagueLayer>("LeagueLayer", LeagueLayer::kBoard); }

void OpenLastLeagueResult() {
  The<ModalManager>().Open<LeagueLayer>("LeagueLayer", LeagueLayer::kResult);
}

void OpenTournamentInfoModal(bool showStartBtn) {
  The<ModalManager>().Open<TournamentInfoModal>("TournamentInfoModal", showStartBtn);
}

void OpenLbEventRewardModal(const wire::LbEventRewardAck& rewardAck) {
  The<ModalManager>().Open<LbEventRewardModal>("LbEventRewardModal", rewardAck);
}

void OpenLbEventInfoModal(const LbEventScrollData& eventData) {
  The<ModalManager>().Open<LbEventInfoModal>("LbEventInfoModal", eventData);
}

void OpenBigBetModal() { The<ModalManager>().Open<BigBetModal>("BigBetModal"); }

void OpenBigBetInfoModal() { The<ModalManager>().Open<PagedHelp>("BigBetInfoModal", 0); }

void OpenSpecialEventModal(const std::string& eventID, SpecialEventPrefabType type,
                           std::any extra) {
  // After a login it can be unknown for a moment, and has no texts then.
  const wire::SpecialEventConfig* config = The<ConfigManager>().GetSpecialEventConfig();
  auto* event = config ? config->events.Get(eventID) : nullptr;
  // Either the id has no entry or its entry is an empty box; both end the request quietly.
  if (!event || !*event) return;

  auto& modals = The<ModalManager>();
  std::string name(NameOf(type));
  // The key joins layout and event, so two events with the same layout get a modal each. A layout
  // "A" for event "7" is cached as "A_7".
  std::string key = name + "_" + eventID;
  // A modal made before needs no bundle, so it is presented at once.
  if (Object* made = modals.Cached(key)) return Present(*made, eventID, extra);
  // Name, key, id and extra are copied because the bundle may arrive after this function has
  // returned. The reference to modals can stay one, as it is the shared manager.
  auto make = [&modals, name, key, eventID, extra](const AssetManager::BundlePointer& bundle) {
    // The modal may have been made meanwhile, for an earlier request.
    Template source = bundle && !modals.Cached(key) ? bundle->FindTemplate(name) : Template();
    // Nothing is presented when the bundle is missing, lacks the template, or the key was filled
    // in the meantime. In the last case the modal stays as the earlier request left it.
    if (source) Present(modals.Make(key, source), eventID, extra);
  };
  // Everything the callback needs must be ready by now, since the layouts may already be loaded.
  GetEventLayouts((*event)->bundleID, {modals, make});
}

}  // namespace game::modals
