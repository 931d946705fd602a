/*
 * Polls the back key on every update. The modal check comes before the chat check, so an open chat
 * is looked at only when no modal is open.
 */
#include "play/board/game_back_handler.h"

#include "engine/input.h"
#include "engine/world.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "play/board/chat_ui.h"
#include "table/table.h"

namespace game {
namespace {

const Components<GameBackHandler> components;

}  // namespace

void GameBackHandler::OnUpdate() {
  if (!World::Current()->input->BackPressed()) return;
  Table& table = TableOf(*this);
  if (The<ModalManager>().IsModalOpen()) {
    Raise("back-btn-pressed");
  } else {
    Object& scene = Owner().GetInParents<TableScene>()->Owner();
    auto* chat = scene.GetInChildren<ChatUI>();
    // Returns here so that the press that closes the chat does not go on to GameQuit.
    if (chat && chat->IsOpen()) return chat->Close();
  }
  if (table.tournamentState == wire::TournamentState::None) table.GameQuit();
}

}  // namespace game
