/*
 * Shows the chat with one friend, and lets the player write, send emoji and mute. Initialize
 * copies the friend into person_, which the other methods work from. Typed text and emoji meet in
 * PostChatMessage: it sends the line, stores the player's copy, raises the event that redraws the
 * list, and has the chats written. The rows are built anew from the stored conversation at each
 * change. The mute switch moves ahead of the server, and CorrectMute sets it right when user data
 * arrives.
 */
#include "social/chat/lobby_chat_message_modal.h"

#include <algorithm>

#include "account/user_manager.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/modals.h"
#include "net/network.h"
#include "social/chat/chat_rows.h"
#include "social/chat/chat_text.h"
#include "social/friends/friend_scroll_item.h"
#include "social/lobby_chat_store.h"

namespace game {
namespace {

const Components<LobbyChatMessageModal> components;

std::string ShortClubName(std::string_view name) {
  // A name of 15 characters stays whole; one of 16 becomes its first 13 and two dots, which is 15
  // again.
  constexpr size_t kLongest = 15, kKept = 13;
  std::string title = characters::Title(ShownLine(name));
  if (characters::Count(title) <= kLongest) return title;
  return std::string(characters::First(title, kKept)) + "..";
}

}  // namespace

void LobbyChatMessageModal::OnCreated() {
  ListenWhileShown("lobby-chat-mute-button-toggle", this, &LobbyChatMessageModal::UserMuted);
  ListenWhileShown("user-get", this, &LobbyChatMessageModal::CorrectMute);
  // PostChatMessage raises this as well, so the player's own lines reach the list by the same way
  // as the friend's.
  ListenWhileShown("lobby-chat-add-chat-message", this,
                   &LobbyChatMessageModal::AddNewElementToList);
  ListenWhileShown("lobby-chat-post-emoji", this, &LobbyChatMessageModal::PostEmoji);
  ListenWhileShown("status-count-update", this, &LobbyChatMessageModal::OnStatus);
}

void LobbyChatMessageModal::Initialize(const LobbyChatModalData& data) {
  // Comes first, as the mute state, the rows and the club data below are read through person_.
  person_ = data.person;
  emojiLayer->CloseLayer();
  StopTyping();
  friendName->SetLangText(ShownLine(person_.name));
  avatar->SetAvatarId(person_.avatarId);
  levelBox->SetActive(person_.level > 0);
  level->SetText(std::to_string(person_.level));
  FriendChats().LobbyMessageRead(person_.fbid);
  ShowMute(!IsMuted());
  SetData(data.newMessages);
  SetClubAndOnlineData();
}

void LobbyChatMessageModal::OnUpdate() {
  // The layer also closes itself after a choice, so the button's picture follows the layer and not
  // the taps.
  bool isOpen = emojiLayer->Owner().IsActiveSelf();
  emojiOpen->SetActive(isOpen);
  emojiClosed->SetActive(!isOpen);
}

void LobbyChatMessageModal::SetClubAndOnlineData() {
  // The preference on this phone hides the friend's status here too.
  online->SetActive(person_.online && !YRPlayerPrefs::GetBool(Prefs::HideOnlineStatus));
  location->SetTag(GetLocationByGameModeAndType(person_.gameMode, person_.matchType));
  club->SetActive(!person_.clubName.empty());
  badge->SetBadgeIconByID(person_.clubBadgeId);
  clubName->SetLangText(ShortClubName(person_.clubName));
}

void LobbyChatMessageModal::OnStatus() {
  const FriendScrollData* latest = The<FriendsManager>().Find(person_.fbid);
  // A friend who is not found keeps the data known so far.
  if (latest) person_ = *latest;
  SetClubAndOnlineData();
}

// --- The lines ---

ScrollEntries LobbyChatMessageModal::Rows(int newMessages) const {
  const UserData& player = CurrentUser();
  ChatView view{.ownFbid = player.fbid, .avatarId = person_.avatarId, .newMessages = newMessages};
  if (IsMuted()) {
    // Set for a muted friend only: MakeChatRows takes an empty text as no notice.
    view.mutedText = Localized("YOU_MUTED_X", "PERSON_NAME", ShownLine(person_.name));
  }
  return MakeChatRows(FriendChats().Conversation(person_.fbid), view);
}

void LobbyChatMessageModal::SetData(int newMessages) {
  ScrollEntries rows = Rows(newMessages);
  int count = int(rows.size());
  chats->SetData(std::move(rows));
  // The first unread line comes into view when there are more than fit.
  if (newMessages > 0 && chats->GetMyCardPos(count - newMessages) == 0) {
    chats->ScrollToCard(count - newMessages);
  }
}

// News of others, or without a name of a whole batch.
void LobbyChatMessageModal::AddNewElementToList(const EventDataStr* fbid) {
  // The event may come without a user, or before the chats are ready.
  const UserData* player = The<UserManager>().GetUser();
  if (!player || !FriendChats().IsReady()) return;
  // A batch has no fbid, so it passes the next test and is never taken for the player's own line.
  bool isOwn = fbid && fbid->value == player->fbid;
  if (fbid && fbid->value != person_.fbid && !isOwn) return;
  // The chat is in view, so what has just come counts as read.
  if (FriendChats().GetLobbyMessageCount(person_.fbid, false) > 0) {
    FriendChats().LobbyMessageRead(person_.fbid);
  }
  isOwn ? SetData(0) : chats->RenewData(Rows(0));
}

// --- Mute ---

bool LobbyChatMessageModal::IsMuted() const {
  return std::ranges::count(CurrentUser().lobbyChatMutedUsers, person_.fbid) > 0;
}

void LobbyChatMessageModal::UserMuted() {
  CorrectMute();
  chats->RenewData(Rows(0));
}

void LobbyChatMessageModal::CorrectMute() {
  // showsOn_ means that the friend is heard, the opposite of muted. Equal values are therefore a
  // contradiction: on and muted turns the switch off.
  if (showsOn_ == IsMuted()) ShowMute(!IsMuted());
}

void LobbyChatMessageModal::OnMuteButtonClick() {
  constexpr float kPause = 1;
  if (isMuteToggleAnimPlaying_ || modals::CanShowNetworkError(true)) return;
  // The message names the friend but not the state that is wanted.
  Network::Send("us", "LMU", wire::LobbyChatUserPref{.fbID = person_.fbid});
  isMuteToggleAnimPlaying_ = true;
  // The new position is the old mute state: a muted friend's switch slides to on. IsMuted itself
  // changes only with the user's data.
  showsOn_ = IsMuted();
  muteSwitch->Slide(showsOn_, [this] {
    // Further taps are ignored until a second after the slide has ended.
    muteDelay_ = After(kPause, [this] { isMuteToggleAnimPlaying_ = false; });
  });
}

void LobbyChatMessageModal::ShowMute(bool isOn) {
  muteSwitch->Show(isOn);
  // A pause left over from an earlier tap would otherwise end the next one too soon.
  CancelAfter(muteDelay_);
  isMuteToggleAnimPlaying_ = false;
  showsOn_ = isOn;
}

// --- Writing ---

bool LobbyChatMessageModal::MayWrite() const {
  // Comes before the network, so that a muted friend gives the hint about muting and no network
  // error.
  if (IsMuted()) {
    FloatMessage("UNMUTE_USER_BEFORE_MSG");
    return false;
  }
  return !modals::CanShowNetworkError(true);
}

void LobbyChatMessageModal::OnChatButtonClick() {
  if (!IsMuted()) Click();
  if (!MayWrite()) return;
  keyboard->SetActive(true);
  typed->SetText("");
  typed->Focus();
}

void LobbyChatMessageModal::StopTyping() { keyboard->SetActive(false); }

// What could not be sent stays in the field.
void LobbyChatMessageModal::PostTyped() {
  std::string text = typed->GetText();
  // Spaces and tabs alone are not sent, but they close the field like a sent line.
  bool isBlank = text.find_first_not_of(" \t") == std::string::npos;
  if (isBlank || PostChatMessage(text, wire::LobbyChatType::TextMessage)) StopTyping();
}

void LobbyChatMessageModal::OnEmojiButtonClick() {
  if (!MayWrite()) return;
  Click();
  bool isOpen = emojiLayer->Owner().IsActiveSelf();
  isOpen ? emojiLayer->CloseLayer() : emojiLayer->ShowLayer();
}

void LobbyChatMessageModal::PostEmoji(const std::string& number) {
  PostChatMessage(number, wire::LobbyChatType::Emoji);
}

bool LobbyChatMessageModal::PostChatMessage(const std::string& text, wire::LobbyChatType type) {
  // Asked again although the buttons have asked: the mute or the connection may have changed while
  // the player was writing.
  if (person_.fbid.empty() || !MayWrite()) return false;
  UserData& player = CurrentUser();
  // On its way out the line has the player as fbID and the friend as recipient. The copy below has
  // them swapped, which puts it into this friend's conversation and lets LineRow know it as the
  // player's own.
  The<FriendsManager>().sentLines.Send({.name = player.name,
                                        .fbID = player.fbid,
                                        .message = text,
                                        .msgType = type,
                                        .RecipientFbid = person_.fbid});
  // The player's own copy stands among the friend's lines.
  FriendChats().AddLobbychat({.name = "You",
                              .fbID = person_.fbid,
                              .message = text,
                              .msgType = type,
                              .RecipientFbid = player.fbid});
  // Comes after the copy is stored, as the listener builds its rows from the store. The player's
  // fbid marks the line as their own.
  Raise("lobby-chat-add-chat-message", std::string(player.fbid));
  The<FriendsManager>().WriteLobbyChats();
  return true;
}

}  // namespace game
