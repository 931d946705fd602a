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
#include "wire/account/special_event.h"

// How the rest of the game opens the modals of this folder.
namespace game {

void ModalManager::OpenLeagueModal() { Open<LeagueModal>("LeagueModal"); }

void ModalManager::OpenLeagueInfoModal() { Open<LeagueInfoModal>("LeagueInfoModal"); }

void ModalManager::OpenLeague() { Open<LeagueLayer>("LeagueLayer", LeagueLayer::kBoard); }

void ModalManager::OpenLastLeagueResult() {
  Open<LeagueLayer>("LeagueLayer", LeagueLayer::kResult);
}

void ModalManager::OpenTournamentInfoModal(bool showStartBtn) {
  Open<TournamentInfoModal>("TournamentInfoModal", showStartBtn);
}

void ModalManager::OpenLbEventRewardModal(const wire::LbEventRewardAck& rewardAck) {
  Open<LbEventRewardModal>("LbEventRewardModal", rewardAck);
}

void ModalManager::OpenLbEventInfoModal(const LbEventScrollData& eventData) {
  Open<LbEventInfoModal>("LbEventInfoModal", eventData);
}

void ModalManager::OpenBigBetModal() { Open<BigBetModal>("BigBetModal"); }

void ModalManager::OpenBigBetInfoModal() { Open<PagedHelp>("BigBetInfoModal", 0); }

void ModalManager::PresentSpecialEvent(Object& object, const std::string& eventID,
                                       const std::any& extra) {
  auto* modal = object.Get<SpecialEventModal>();
  if (!modal || !ShowModal(object)) return;
  modal->FillWith([modal, eventID, extra] { modal->Open(eventID, extra); });
}

void ModalManager::OpenSpecialEventModal(const std::string& eventID, SpecialEventPrefabType type,
                                         std::any extra) {
  std::string name(NameOf(type));
  std::string key = name + "_" + eventID;
  if (Object* cached = Cached(key)) return PresentSpecialEvent(*cached, eventID, extra);

  const wire::SpecialEventConfig* config = The<ConfigManager>().GetSpecialEventConfig();
  auto* event = config ? config->events.Get(eventID) : nullptr;
  if (!event || !*event) return;
  The<AssetManager>().GetSpecialEventPrefabs(
      (*event)->bundleID,
      {*this, [this, name, key, eventID, extra](const AssetManager::BundlePointer& bundle) {
         // The modal may have been made meanwhile, for an earlier request.
         Template source = bundle && !Cached(key) ? bundle->FindTemplate(name) : Template();
         if (!source) return;
         Object& made = Instantiate(source);
         cachedModals_[key] = made;
         PresentSpecialEvent(made, eventID, extra);
       }});
}

}  // namespace game
