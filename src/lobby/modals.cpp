/*
 * Defines those methods of ModalManager that open the start, offline and input modals. Each pairs
 * a modal class with the name of its template and passes its arguments on through Open, so callers
 * need to know neither.
 */
#include "foundation/modal_manager.h"
#include "play/start/how_to_private_game_modal.h"
#include "play/start/offline_game_end_modal.h"
#include "play/start/offline_modal.h"
#include "play/start/snake_ladder_game_start_modal.h"
#include "social/input_modal.h"
#include "table/offline_game_end.h"
#include "wire/table/game_enums.h"

// How the rest of the game opens the modals of this folder.
namespace game {

namespace {

// The tournament is tested before the mode, so a OneVsOne tournament gets the tournament template
// and not the normal one. Modes without a case of their own share the team template.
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

void ModalManager::OpenGameStartModal(
    wire::GameMode mode, const std::string& fbid, bool isTournament,
    const std::map<std::string, std::vector<std::string>>& extraData) {
  // One class serves five templates, so each of them has to work as a BaseStartModal with these
  // same arguments. A new template needs only a case above.
  Open<BaseStartModal>(GameStartTemplate(mode, isTournament), mode, fbid, isTournament, extraData);
}

void ModalManager::OpenSnakeLadderGameStartModal() {
  Open<SnakeLadderGameStartModal>("SnakeLadderGameStartModal");
}

void ModalManager::OpenHowToPrivateGameModal(wire::GameMode gameMode, bool showPlayer,
                                             const std::string& fbId, bool isTourn) {
  Open<HowToPrivateGameModal>("HowToPrivateGameModal", gameMode, showPlayer, fbId, isTourn);
}

void ModalManager::OpenGameOffline() { Open<OfflineModal>("OfflineStartModel"); }

void ModalManager::OpenGameEndOffline(const OfflineGameEnd& offlineGameEnd) {
  Open<OfflineGameEndModal>("OfflineGameEndModal", offlineGameEnd);
}

// Heading, button name and type come from the caller, so one template serves different questions.
void ModalManager::OpenInputModal(const std::string& heading, const std::string& btnName,
                                  InputModalType type) {
  Open<InputModal>("InputModal", heading, btnName, type);
}

}  // namespace game
