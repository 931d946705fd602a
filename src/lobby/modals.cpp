#include "foundation/modal_manager.h"
#include "wire/table/game_enums.h"

// How the rest of the game opens the modals of this folder.
namespace game {

namespace {

const char* GameStartTemplate(wire::GameMode mode, bool isTournament) {
  if (isTournament) return "TournamentGameStartModal";
  switch (mode) {
    case wire::GameMode::OneVsOne:
      return "NormalGameStartModal";
    case wire::GameMode::FourPlayer:
      return "4PlayerGameStartModal";
    case wire::GameMode::Private:
      return "PrivateGameStartModal";
    default:
      return "TeamupGameStartModal";
  }
}

}  // namespace

void ModalManager::OpenGameStartModal(wire::GameMode mode, const std::string&, bool isTournament,
                                      const std::map<std::string, std::vector<std::string>>&) {
  OpenTemplate(GameStartTemplate(mode, isTournament));
}

void ModalManager::OpenHowToPrivateGameModal(wire::GameMode, bool, const std::string&, bool) {
  OpenTemplate("HowToPrivateGameModal");
}

void ModalManager::OpenGameOffline() { OpenTemplate("OfflineStartModel"); }

void ModalManager::OpenGameEndOffline(const OfflineGameEnd&) {
  OpenTemplate("OfflineGameEndModal");
}

void ModalManager::OpenInputModal(const std::string&, const std::string&, InputModalType) {
  OpenTemplate("InputModal");
}

}  // namespace game
