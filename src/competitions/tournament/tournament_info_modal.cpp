/*
 * Adds a start button to the help pages, shown only if the caller asks for it.
 */
#include "competitions/tournament/tournament_info_modal.h"

#include "competitions/tournament/tournament_tile.h"
#include "engine/component_type.h"
#include "foundation/modal_manager.h"

namespace game {
namespace {

const Components<TournamentInfoModal> components;

}  // namespace

void TournamentInfoModal::Initialize(bool showStartBtn) {
  PagedHelp::Initialize(0);
  startBtn->SetActive(showStartBtn);
}

void TournamentInfoModal::OnClickStartButton() {
  CloseModal();
  // With the start modal still open, closing this one is enough, and no second one is opened.
  if (!The<ModalManager>().IsModalOpenByName("TournamentGameStartModal")) OpenTournamentStart();
}

}  // namespace game
