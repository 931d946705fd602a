/*
 * Adds the chat to the friend row, and draws the plainer row of the gift lists. Both Refresh
 * overrides let FriendRowItem::Refresh draw first, then change what it set and call Arrange last,
 * since that measures the lines which are active by then. New chat lines redraw only the counts
 * and the recent line. News of a club goes through FriendsManager, from where Refresh reads it
 * back.
 */
#include "social/friends/friend_scroll_item.h"

#include <algorithm>

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "net/modals.h"
#include "social/chat/chat_text.h"
#include "social/chat/open_chat.h"
#include "social/lobby_chat_store.h"

namespace game {
namespace {

const Components<FriendScrollItem, FriendBuddyScrollItem> components;

constexpr Color kUnread{0.48f, 0.33f, 0.75f}, kRead{0.45f, 0.42f, 0.55f};

int Unread(const std::string& fbid) { return FriendChats().GetLobbyMessageCount(fbid, false); }

}  // namespace

void FriendScrollItem::OnCreated() {
  // The base listens for the gift events and for club and online changes; without this call the
  // row would miss them.
  FriendRowItem::OnCreated();
  ListenWhileShown("update-friend-scroll-item", this, &FriendScrollItem::OnClubChanged);
  ListenWhileShown("lobby-chat-add-chat-message", this, &FriendScrollItem::UpdateChatCount);
  ListenWhileShown("update-lobby-chat-new-msg-count", this, &FriendScrollItem::UpdateChatCount);
}

// --- What it shows ---

void FriendScrollItem::Refresh() {
  // Events can come before the row has data or the player is loaded.
  if (!IsReady()) return;
  FriendRowItem::Refresh();
  const FriendScrollData& person = data_->person;
  levelBox->SetActive(person.level > 0);
  level->SetText(std::to_string(person.level));
  bool isChat = data_->currentTab == FriendType::LobbyChat;
  if (isChat) {
    // The base has just set these three by its own rules, so hiding them has to come after it.
    for (Object* place : {club.get(), online.get(), &actionBtn->Owner()}) place->SetActive(false);
  }
  recentMessage->Owner().SetActive(isChat);
  chatBtn->SetActive(!isChat);
  bigChatBtn->SetActive(isChat);
  deleteBtn->SetActive(isChat);
  UpdateChatCount();
  Arrange({&playerName->Owner(), club.get(), online.get(), &recentMessage->Owner()});
}

void FriendScrollItem::UpdateChatCount() {
  if (!IsReady()) return;
  const std::string& fbid = data_->person.fbid;
  int unread = Unread(fbid);
  chatBtnCount->UpdateCount(unread);
  chatCount->UpdateCount(unread);
  // Both counters show unread lines in every list, but the card and text colour change only among
  // the chats.
  bool isNew = unread > 0 && data_->currentTab == FriendType::LobbyChat;
  card->SetSprite(isNew ? "Sprites/look/card_blue" : "Sprites/ui/card");
  recentMessage->SetColor(isNew ? kUnread : kRead);
  const auto& lines = FriendChats().Conversation(fbid);
  // This must come before the clamp, whose upper bound would be -1 for an empty conversation.
  if (lines.empty()) return recentMessage->SetText("");
  // With 3 unread of 10 lines this takes index 2, with none unread index 0, and with 5 unread of 2
  // lines index 1.
  const auto& line = lines[size_t(std::clamp(unread - 1, 0, int(lines.size()) - 1))];
  if (line.msgType == wire::LobbyChatType::Emoji) return recentMessage->SetTag("EMOJI");
  recentMessage->SetLangText(ShownLine(line.message));
}

// --- What it does ---

void FriendScrollItem::OnChatButtonClicked() {
  Click();
  if (modals::CanShowNetworkError(true)) return;
  OpenChatWith(data_->person.fbid);
}

void FriendScrollItem::OnClearChat() {
  // The id is copied, because the row may show somebody else by the time the question is answered.
  auto clear = [fbid = data_->person.fbid](Button* button) {
    CloseMessage(button);
    // Unless the server hears of it, the lines that it still keeps come back as new.
    if (!modals::CanShowNetworkError(true)) FriendChats().ClearConversation(fbid);
  };
  The<ModalManager>().OpenCommonModal({.greenBtnAction = CloseMessage,
                                       .redBtnAction = clear,
                                       .redBtnName = "YES",
                                       .greenBtnName = "NO",
                                       .stubborn = true,
                                       .heading = "CLEAR_LOBBY_CHAT",
                                       .message = "CLEAR_LOBBY_CHAT_SURE"});
}

// --- News ---

void FriendScrollItem::OnClubChanged(const EventSendFriendClubStatusData* change) {
  if (!data_) return;
  const FriendScrollData& person = data_->person;
  // Compared with what the row shows, so that news already known does not write the file again. A
  // different level alone does not count as a change.
  bool isNew = change && change->fbid == person.fbid &&
               (change->badgeID != person.clubBadgeId || change->clubName != person.clubName ||
                change->designation != int(person.designation));
  if (isNew) {
    The<FriendsManager>().UpdateFriendsClubStatusAndWrite(
        change->fbid, change->clubName, change->badgeID, change->designation, change->level);
  }
  // The event may also come without a payload or for somebody else; the row is then just drawn
  // again.
  Refresh();
}

// --- Without a chat ---

void FriendBuddyScrollItem::Refresh() {
  if (!IsReady()) return;
  FriendRowItem::Refresh();
  const FriendScrollData& person = data_->person;
  const char* role = person.designation == wire::ClubMemDesignation::LEADER     ? "LEADER"
                     : person.designation == wire::ClubMemDesignation::COLEADER ? "COLEADER"
                                                                                : "MEMBER";
  // Replaces the club name set by the base. The role is seen only with a club, as the base hides
  // the whole line when the name is empty.
  clubName->SetLangText(ShownLine(person.clubName) + " (" + Localized(role) + ")");
  Arrange({&playerName->Owner(), club.get(), online.get()});
}

}  // namespace game
