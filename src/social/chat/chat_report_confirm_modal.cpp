/*
 * Reports a line of another player and mutes its writer on this phone. Initialize keeps the full
 * line for the report but shows it shortened; Confirm sends it, stores two marks under the game
 * code, and lets other parts know by events.
 */
#include "social/chat/chat_report_confirm_modal.h"

#include "engine/component_type.h"
#include "engine/phone.h"
#include "engine/preferences.h"
#include "foundation/event_manager.h"
#include "foundation/prefs.h"
#include "net/modals.h"
#include "net/network.h"
#include "social/chat/chat_text.h"
#include "wire/social/lobby_chat.h"

namespace game {
namespace {

const Components<ChatReportConfirmModal> components;

}  // namespace

void ChatReportConfirmModal::Initialize(const std::string& gameCode, const std::string& message) {
  gameCode_ = gameCode;
  message_ = message;
  line->SetLangText(ShownLine(message));
}

void ChatReportConfirmModal::Confirm() {
  // When this is true, nothing is sent or stored and the modal stays open.
  if (modals::CanShowNetworkError(true)) return;
  Network::Send("us", "RM", wire::Report{.gameCode = gameCode_, .message = message_});
  auto& preferences = *ThePhone().preferences;
  preferences.SetInt(Prefs::ReportBlock + gameCode_, 1);
  preferences.SetInt(Prefs::ChatBlock + gameCode_, 1);
  Raise("close-chat-modal");
  Raise("mute-chat");
  CloseModal();
}

}  // namespace game
