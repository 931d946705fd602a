/*
 * Fills a list row from a shared FriendRowData and raises the event that belongs to the list's
 * type when its button is tapped. SetInfo hands over the data, Refresh brings the person up to
 * date from FriendsManager and draws, and ShowAction decides on the button alone. The clicked mark
 * lives in the data and not in the row, so it survives every redraw of the same entry.
 */
#include "social/friends/friend_row_item.h"

#include "account/user_manager.h"
#include "engine/characters.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "rules/game_data.h"
#include "social/chat/chat_text.h"
#include "social/gift_due.h"
#include "social/profile/open_profile.h"
#include "table/game_manager.h"

namespace game {
namespace {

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

}  // namespace

std::string_view GetLocationByGameModeAndType(wire::GameMode mode, wire::MatchType match) {
  // A tournament goes before the mode, so a OneVsOne game in a tournament gives
  // PLAYING_TOURNAMENT.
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

void FriendRowItem::OnCreated() {
  // Refresh is virtual, so these two events reach the override of a derived row.
  ListenWhileShown("status-count-update", this, &FriendRowItem::Refresh);
  ListenWhileShown("club-status-update", this, &FriendRowItem::Refresh);
  ListenWhileShown("sent-all", this, &FriendRowItem::OnGiftsSent);
  ListenWhileShown("update-friend-scroll-item", this, &FriendRowItem::OnGiftsSent);
}

// --- What it shows ---

void FriendRowItem::SetInfo(const ScrollEntry& data) {
  // The cast is unchecked: entries given to this row must be FriendRowData.
  data_ = std::static_pointer_cast<FriendRowData>(data);
  if (IsReady()) Refresh();
}

bool FriendRowItem::IsReady() const { return data_ && The<UserManager>().GetUser(); }

void FriendRowItem::Refresh() {
  FriendScrollData& person = data_->person;
  auto& friends = The<FriendsManager>();
  bool isBuddy = data_->currentTab == FriendType::GameBuddy;
  const FriendScrollData* latest =
      isBuddy ? friends.gameBuddies.Get(person.fbid) : friends.Find(person.fbid);
  // Somebody who is no longer in the lists keeps the details that the entry was built with.
  if (latest) person = *latest;
  playerName->SetLangText(ShownLine(person.name));
  avatar->SetAvatarId(person.avatarId);
  club->SetActive(!person.clubName.empty());
  badge->SetBadgeIconByID(person.clubBadgeId);
  clubName->SetLangText(characters::Title(ShownLine(person.clubName)));
  online->SetActive(IsOnline());
  location->SetTag(GetLocationByGameModeAndType(person.gameMode, person.matchType));
  ShowAction();
}

bool FriendRowItem::IsOnline() const {
  // With HideOnlineStatus set, nobody is shown as online, and the buttons turn blue as well.
  return data_->person.online && !YRPlayerPrefs::GetBool(Prefs::HideOnlineStatus);
}

bool FriendRowItem::CanAct() const {
  if (data_->clicked) return false;
  const std::string& fbid = data_->person.fbid;
  if (!IsGiftDue(data_->listType, fbid)) return false;
  auto& games = The<GameManager>();
  // While a table is being filled, whoever already sits at it cannot be picked again.
  return games.gameState != wire::GameState::Matching || !games.gameData ||
         !games.gameData->HasPlayerWithFbid(fbid);
}

void FriendRowItem::ShowAction() {
  const std::string& tag = data_->btnName;
  actionBtn->Owner().SetActive(!tag.empty() && data_->currentTab != FriendType::LobbyChat);
  actionText->SetTag(tag);
  actionImage->SetSprite(IsOnline() ? "Sprites/ui/button_green" : "Sprites/ui/button_blue");
  // This comes after the button was shown or hidden, because AllowAction reads that state for the
  // border.
  AllowAction(CanAct());
}

void FriendRowItem::AllowAction(bool isAllowed) {
  actionBtn->SetInteractable(isAllowed);
  if (border) border->SetActive(isAllowed && actionBtn->Owner().IsActiveSelf());
}

void FriendRowItem::Arrange(std::initializer_list<Object*> lines) {
  constexpr float kMiddle = 6;  // of the card, which stands on its edge
  float height = 0;
  for (Object* line : lines) height += line->IsActiveSelf() ? line->Size().y : 0;
  // Two lines of heights 20 and 10 make 30, so top starts at 6 + 15 = 21. The first goes to 21 -
  // 10 = 11 and the second to 1 - 5 = -4. Hidden lines take no room.
  float top = kMiddle + height / 2;
  for (Object* line : lines) {
    if (!line->IsActiveSelf()) continue;
    line->SetLocalPosition({line->LocalPosition().x, top - line->Size().y / 2});
    top -= line->Size().y;
  }
}

// --- What it does ---

void FriendRowItem::OnActionBtnClicked() {
  AllowAction(false);
  // Disabling the button would last only until the next ShowAction; this mark makes CanAct refuse
  // until the list is built anew.
  data_->clicked = true;
  FriendListType type = data_->listType;
  // Type and id are copied first, so that nothing after the closing of the list has to read data_.
  std::string fbid = data_->person.fbid;
  if (type == FriendListType::SendDice) {
    The<ModalManager>().CloseModalByName("SimpleFriendsModal");
  }
  Raise(EventOf(type), fbid);
}

void FriendRowItem::OnProfileView() {
  Click();
  const FriendScrollData& person = data_->person;
  OpenProfileOf({.userId = person.userId, .fbid = person.fbid});
}

// To many at once.
void FriendRowItem::OnGiftsSent() {
  if (IsReady()) ShowAction();
}

}  // namespace game
