/*
 * Runs the chat panel and the emoji menu of a table and sends what the player says. Opening passes
 * two gates, the player's chat setting and a possible ban. Lines go over the table's channel if it
 * has one; otherwise they are shown here at once and sent to the table's server. The panel is
 * filled from the table's list of messages, and OnUpdate refills it when the length of that list
 * differs from lines_.
 */
#include "play/board/chat_ui.h"

#include <algorithm>

#include "account/user_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "play/board/chat_scroll_item.h"
#include "services/ads_manager.h"
#include "social/chat_manager.h"
#include "social/modals.h"
#include "table/table.h"
#include "wire/social/club_chat.h"
#include "wire/table/table_chat.h"

namespace game {
namespace {

const Components<ChatUI> components;

constexpr size_t kRows = 60;

bool IsChatOn() { return YRPlayerPrefs::GetBool(Prefs::ChatOption, true); }

}  // namespace

Table& ChatUI::GetTable() const { return TableOf(*this); }

void ChatUI::OnCreated() {
  ListenWhileShown("gamechat-toggle", this, &ChatUI::OnChatToggled);
  ListenWhileShown("close-chat-modal", this, &ChatUI::CloseChat);
  ListenWhileShown("send-update-notif-opp", this, &ChatUI::OnUpdateNotice);
  chatWrapper->SetActive(false);
  CloseEmojiMenu();
  OnChatToggled();
}

void ChatUI::OnEnabled() {
  const auto& game = GetTable().gameConfiguration;
  // Without a remote game, or for a spectator, the whole object switches itself off.
  if (!game || !game->isRemoteGame || game->isSpectator) return Owner().SetActive(false);
}

// The panel hides the banner while open, and the object can be switched off without CloseChat
// being called.
void ChatUI::OnDisabled() { The<AdsManager>().ShowBanner(); }

// Lines go on coming while the panel is open.
void ChatUI::OnUpdate() {
  if (!chatWrapper->IsActiveSelf() || !GetTable().gameData) return;
  if (GetTable().gameData->chatMessages.size() != lines_) FillRows();
}

void ChatUI::OnChatToggled() { chatBtnImage->SetAlpha(IsChatOn() ? 1 : 0.35f); }

// --- The panel ---

bool ChatUI::ShowBan() {
  const UserData& player = CurrentUser();
  if (player.banLevel) modals::ShowChatBan(player.banLevel, player.banTimeLeft);
  return player.banLevel;
}

void ChatUI::ChatOpen() {
  if (!IsChatOn()) return AskForChat();
  if (!ShowBan()) ShowChat();
}

void ChatUI::AskForChat() {
  // The answer can come after this object has gone, hence the Ref and its check. The setting is
  // stored before the check, so a yes counts even then. ChatOpen then starts over and still meets
  // the ban.
  auto yes = [self = Ref<ChatUI>(this)](Button*) {
    The<ModalManager>().CloseCommonModal();
    YRPlayerPrefs::SetBool(Prefs::ChatOption, true);
    if (!self) return;
    self->OnChatToggled();
    self->ChatOpen();
  };
  The<ModalManager>().OpenCommonModal({.greenBtnAction = yes,
                                       .redBtnAction = CloseMessage,
                                       .redBtnName = "NO",
                                       .greenBtnName = "YES",
                                       .heading = "WANT_GAME_CHAT",
                                       .message = "REALLY_WANT_GAME_CHAT"});
}

void ChatUI::ShowChat() {
  CloseEmojiMenu();
  chatWrapper->SetActive(true);
  The<AdsManager>().HideBanner();
  FillRows();
}

void ChatUI::CloseChat() {
  chatWrapper->SetActive(false);
  The<AdsManager>().ShowBanner();
}

void ChatUI::FillRows() {
  Object& rows = chatScrollView->Content();
  while (rows.ChildCount()) rows.Child(0).Destroy();
  const auto& lines = GetTable().gameData->chatMessages;
  // The full count, not the number of rows shown: with 75 lines only 60 get a row, and comparing
  // 60 with 75 would make OnUpdate refill on every call.
  lines_ = lines.size();
  // They are kept with the newest first.
  for (size_t i = std::min(lines.size(), kRows); i--;) {
    Instantiate(chatRow, &rows).Get<ChatScrollItem>()->SetInfo(lines[i]);
  }
  // The new rows need their sizes before the scroll position is set against them.
  World::Current()->Layout();
  chatScrollView->SetNormalisedPosition({0, 0});
}

void ChatUI::EmojiOpen() {
  if (ShowBan()) return;
  emojiContainer->SetActive(true);
  eater->SetActive(true);
}

void ChatUI::CloseEmojiMenu() {
  emojiContainer->SetActive(false);
  eater->SetActive(false);
}

void ChatUI::Close() {
  // Only an open panel is closed, as CloseChat also brings the banner back.
  if (chatWrapper->IsActiveSelf()) CloseChat();
  CloseEmojiMenu();
}

// --- Sending ---

bool ChatUI::CanSend() const {
  using rules::GameState;
  // While the table is in one of these states, SendMessageToRouter and SendEmoji drop what they
  // are given, on the player's own screen too.
  GameState state = GetTable().gameState;
  return state != GameState::InActive && state != GameState::Joining &&
         state != GameState::Reconnecting;
}

void ChatUI::OnSendPressed() {
  std::string text = input->GetText();
  // Emptied first: closing the panel ends the editing, which sends what is left.
  input->SetText("");
  CloseChat();
  if (!text.empty()) Say(text);
}

void ChatUI::EditDone(const std::string& text) {
  // Closing the panel from OnSendPressed can end up here with the emptied field; the check keeps
  // the message from going out twice. OnSendPressed reads the field itself, not this text.
  if (!text.empty()) OnSendPressed();
}

void ChatUI::Say(const std::string& message) {
  const rules::GameData& data = *GetTable().gameData;
  // Without a channel the line goes to all seats through the server.
  if (data.channelCode.empty()) return SendMessageToRouter(message, -1);
  const UserData& player = CurrentUser();
  wire::ClubChatMessage line;
  line.type = wire::ChatMessageType::Text;
  line.chatType = wire::ChatType::GAME;
  line.name = player.name;
  line.gameCode = player.gameCode;
  line.Text = message;
  line.expiry = "";
  line.gameType = GetTable().gameConfiguration->gameType;
  The<ChatManager>().PostChatMessage(line, wire::ChatType::GAME, data.channelCode);
}

void ChatUI::SendMessageToRouter(const std::string& message, int targetIndex) {
  if (!CanSend()) return;
  Table& table = GetTable();
  int self = table.gameData->GetSelfIndex();
  // The player's own bubble and line appear without waiting for the server. The new line changes
  // the length of the list, so an open panel picks it up in OnUpdate.
  table.Board().NewMessage(message, self);
  table.gameData->AddChatMessages(
      {.message = message, .name = table.GetText("YOU"), .leftAlign = true, .index = self});
  std::string sent = message;
  // Only the sent copy is changed: a typed it`s stays so on this screen and goes out as it's.
  std::ranges::replace(sent, '`', '\'');
  table.Send("CM", wire::Chat{.activeIndex = self, .message = sent, .targetIndex = targetIndex});
}

void ChatUI::SendEmoji(int id) {
  if (!CanSend()) return;
  Table& table = GetTable();
  int self = table.gameData->GetSelfIndex();
  table.Board().NewEmoji(id, self);
  table.Send("EM", wire::Emoji{.activeIndex = self, .emoji = id});
}

void ChatUI::OnUpdateNotice(int seat) {
  Table& table = GetTable();
  FloatMessage("OPP_NOTIFIED_FOR_APP_UPDATE");
  // Sent directly and not through SendMessageToRouter, which would also show it as a line of the
  // player's own.
  table.Send("CM", wire::Chat{.activeIndex = table.gameData->GetSelfIndex(),
                              .message = "Update your app to use voice chat",
                              .targetIndex = seat});
}

}  // namespace game
