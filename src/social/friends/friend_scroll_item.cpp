#include "social/friends/friend_scroll_item.h"

#include <algorithm>

#include "account/user_manager.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/network.h"
#include "rules/game_data.h"
#include "social/chat/open_chat.h"
#include "social/profile/profile_modal.h"
#include "social/profile_manager.h"
#include "table/game_manager.h"
#include "table/views/chat_text.h"

namespace game {
namespace {

const Components<FriendScrollItem> components;

constexpr int64_t kDaySeconds = 82'800;
constexpr Color kUnread{0.48f, 0.33f, 0.75f}, kRead{0.45f, 0.42f, 0.55f};

// The others can be reached at any time.
const char* GiftKey(FriendListType type) {
  if (type == FriendListType::MagicRoll) return "MR:";
  return type == FriendListType::SendSpin ? "SW:" : nullptr;
}

const char* EventOf(FriendListType type) {
  switch (type) {
    case FriendListType::ClubInvite:
      return "send-clubinvite";
    case FriendListType::SendDice:
      return "friend-send-dice";
    case FriendListType::MagicRoll:
      return "send-magic-roll";
    default:
      return "friend-scroll-item";
  }
}

int Unread(const std::string& fbid) { return CurrentUser().GetLobbyMessageCount(fbid, false); }

}  // namespace

std::string_view GetLocationByGameModeAndType(wire::GameMode mode, wire::MatchType match) {
  if (match == wire::MatchType::Tournament) return "PLAYING_TOURNAMENT";
  switch (mode) {
    case wire::GameMode::OneVsOne:
      return "PLAYING_1VS1";
    case wire::GameMode::FourPlayer:
      return "PLAYING_4PLAYER";
    case wire::GameMode::Private:
      return "PLAYING_VTH_FRIENDS";
    case wire::GameMode::Teamup:
      return "PLAYING_TEAMUP";
    default:
      return "LOBBY";
  }
}

void FriendScrollItem::OnCreated() {
  ListenWhileShown("update-friend-scroll-item", this, &FriendScrollItem::OnClubChanged);
  ListenWhileShown("lobby-chat-add-chat-message", this, &FriendScrollItem::UpdateChatCount);
  ListenWhileShown("update-lobby-chat-new-msg-count", this, &FriendScrollItem::UpdateChatCount);
  ListenWhileShown("status-count-update", this, &FriendScrollItem::Refresh);
  ListenWhileShown("sent-all", this, &FriendScrollItem::OnAllSent);
}

// --- What it shows ---

void FriendScrollItem::SetInfo(const ScrollEntry& data) {
  data_ = std::static_pointer_cast<FriendRowData>(data);
  Refresh();
}

void FriendScrollItem::Refresh() {
  if (!data_ || !The<UserManager>().GetUser()) return;
  FriendScrollData& person = data_->person;
  auto& friends = The<FriendsManager>();
  bool isBuddy = data_->currentTab == FriendType::GameBuddy;
  const FriendScrollData* latest =
      isBuddy ? friends.gameBuddies.Get(person.fbid) : friends.Find(person.fbid);
  if (latest) person = *latest;

  playerName->SetLangText(ShownLine(person.name));
  avatar->SetAvatarId(person.avatarId);
  levelBox->SetActive(person.level > 0);
  level->SetText(std::to_string(person.level));
  ShowPlace();
  ShowAction();
  UpdateChatCount();
  Arrange();
}

bool FriendScrollItem::IsOnline() const {
  return data_->person.online && !YRPlayerPrefs::GetBool(Prefs::HideOnlineStatus);
}

void FriendScrollItem::ShowPlace() {
  const FriendScrollData& person = data_->person;
  bool isChat = data_->currentTab == FriendType::LobbyChat;
  club->SetActive(!isChat && !person.clubName.empty());
  badge->SetBadgeIconByID(person.clubBadgeId);
  clubName->SetLangText(characters::Title(ShownLine(person.clubName)));
  online->SetActive(!isChat && IsOnline());
  location->SetTag(GetLocationByGameModeAndType(person.gameMode, person.matchType));
  recentMessage->Owner().SetActive(isChat);
  chatBtn->SetActive(!isChat);
  bigChatBtn->SetActive(isChat);
  deleteBtn->SetActive(isChat);
}

bool FriendScrollItem::CanAct() const {
  if (data_->clicked) return false;
  const std::string& fbid = data_->person.fbid;
  if (const char* key = GiftKey(FriendRowData::listType)) {
    return YRPlayerPrefs::GetLong(key + fbid, 0) + kDaySeconds < YRTime::UnixTimeNow();
  }
  auto& games = The<GameManager>();
  return games.gameState != wire::GameState::Matching || !games.gameData ||
         !games.gameData->HasPlayerWithFbid(fbid);
}

void FriendScrollItem::ShowAction() {
  const std::string& tag = FriendRowData::btnName;
  actionBtn->Owner().SetActive(!tag.empty() && data_->currentTab != FriendType::LobbyChat);
  actionText->SetTag(tag);
  actionImage->SetSprite(IsOnline() ? "Sprites/ui/button_green" : "Sprites/ui/button_blue");
  actionBtn->SetInteractable(CanAct());
}

void FriendScrollItem::UpdateChatCount() {
  if (!data_ || !The<UserManager>().GetUser()) return;
  const std::string& fbid = data_->person.fbid;
  int unread = Unread(fbid);
  chatBtnCount->UpdateCount(unread);
  chatCount->UpdateCount(unread);
  bool isNew = unread > 0 && data_->currentTab == FriendType::LobbyChat;
  card->SetSprite(isNew ? "Sprites/look/card_blue" : "Sprites/ui/card");
  recentMessage->SetColor(isNew ? kUnread : kRead);
  const auto& lines = CurrentUser().Conversation(fbid);
  if (lines.empty()) return recentMessage->SetText("");
  const auto& line = lines[size_t(std::clamp(unread - 1, 0, int(lines.size()) - 1))];
  if (line.msgType == wire::LobbyChatType::Emoji) return recentMessage->SetTag("EMOJI");
  recentMessage->SetLangText(ShownLine(line.message));
}

void FriendScrollItem::Arrange() {
  constexpr float kMiddle = 6;  // of the card, which stands on its edge
  Object* lines[] = {&playerName->Owner(), club.get(), online.get(), &recentMessage->Owner()};
  float height = 0;
  for (Object* line : lines) height += line->IsActiveSelf() ? line->Size().y : 0;
  float top = kMiddle + height / 2;
  for (Object* line : lines) {
    if (!line->IsActiveSelf()) continue;
    line->SetLocalPosition({line->LocalPosition().x, top - line->Size().y / 2});
    top -= line->Size().y;
  }
}

// --- What it does ---

void FriendScrollItem::OnActionBtnClicked() {
  actionBtn->SetInteractable(false);
  data_->clicked = true;
  FriendListType type = FriendRowData::listType;
  std::string fbid = data_->person.fbid;
  if (type == FriendListType::SendDice) {
    The<ModalManager>().CloseModalByName("SimpleFriendsModal");
  }
  Raise(EventOf(type), fbid);
}

void FriendScrollItem::OnProfileView() {
  The<AudioManager>().PlayEffect("click");
  const FriendScrollData& person = data_->person;
  if (auto profile = The<ProfileManager>().GetProfileByFbid(person.fbid)) {
    ProfileModalData shown = CardOf(*profile);
    return The<ModalManager>().OpenProfileModal(&shown);
  }
  Network::Send("us", "GP", wire::GetProfile{.userId = person.userId, .fbid = person.fbid});
  The<ModalManager>().OpenProfileModal(nullptr);
}

void FriendScrollItem::OnChatButtonClicked() {
  The<AudioManager>().PlayEffect("click");
  if (The<ModalManager>().CanShowNetworkError(true)) return;
  OpenChatWith(data_->person.fbid);
}

void FriendScrollItem::OnClearChat() {
  auto close = [](Button*) { The<ModalManager>().CloseCommonModal(); };
  auto clear = [fbid = data_->person.fbid](Button*) {
    CurrentUser().ClearConversation(fbid);
    The<ModalManager>().CloseCommonModal();
  };
  The<ModalManager>().OpenCommonModal({.greenBtnAction = close,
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
  bool isNew = change && change->fbid == person.fbid &&
               (change->badgeID != person.clubBadgeId || change->clubName != person.clubName ||
                change->designation != int(person.designation));
  if (isNew) {
    The<FriendsManager>().UpdateFriendsClubStatusAndWrite(
        change->fbid, change->clubName, change->badgeID, change->designation, change->level);
  }
  Refresh();
}

void FriendScrollItem::OnAllSent() {
  if (FriendRowData::listType == FriendListType::MagicRoll) actionBtn->SetInteractable(false);
}

}  // namespace game
