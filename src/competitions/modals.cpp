#include "foundation/modal_manager.h"

// How the rest of the game opens the modals of this folder.
namespace game {

void ModalManager::OpenLeagueModal() { OpenTemplate("LeagueModal"); }

void ModalManager::OpenLeagueInfoModal() { OpenTemplate("LeagueInfoModal"); }

void ModalManager::OpenLeague() { OpenTemplate("LeagueLayer"); }

void ModalManager::OpenLastLeagueResult() { OpenTemplate("LeagueLayer"); }

void ModalManager::OpenTournamentInfoModal(bool) { OpenTemplate("TournamentInfoModal"); }

void ModalManager::OpenLbEventRewardModal(const wire::LbEventRewardAck&) {
  OpenTemplate("LbEventRewardModal");
}

void ModalManager::OpenLbEventInfoModal(const LbEventScrollData&) {
  OpenTemplate("LbEventInfoModal");
}

void ModalManager::OpenBigBetModal() { OpenTemplate("BigBetModal"); }

void ModalManager::OpenBigBetInfoModal() { OpenTemplate("BigBetInfoModal"); }

void ModalManager::PresentSpecialEvent(SpecialEventPrefabType type, Object& modal,
                                       const std::string&, const std::any&) {
  switch (type) {
    case SpecialEventPrefabType::KTMTeaserModal:
    case SpecialEventPrefabType::KTMGameModal:
    case SpecialEventPrefabType::KTMRewardModal:
    case SpecialEventPrefabType::KTMRulesModal:
    case SpecialEventPrefabType::KTMAmmoSale:
    case SpecialEventPrefabType::KTMRPPurchase:
    case SpecialEventPrefabType::KTMAmmoPurchase:
    case SpecialEventPrefabType::KTMRPPurchaseSuccess:
      ShowModal(modal);
      break;
    default:
      break;
  }
}

}  // namespace game
