#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "clubs/set_badge.h"
#include "engine/button.h"
#include "engine/image.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_scroll_item.h"
#include "foundation/event_payloads.h"
#include "foundation/widgets/count_handler.h"
#include "social/avatar_picture.h"
#include "social/friends/friend_rows.h"

namespace game {

// A friend or buddy: who and where they are, the action that the list was opened for, and the way
// to the chat with them. Among the chats it shows the latest line instead.
class FriendScrollItem : public BaseScrollItem {
 public:
  void SetInfo(const ScrollEntry& data) override;
  void OnActionBtnClicked();
  void OnProfileView();
  void OnChatButtonClicked();
  void OnClearChat();

  void OnCreated() override;

 private:
  void Refresh();
  void ShowPlace();
  void ShowAction();
  void UpdateChatCount();
  bool IsOnline() const;
  bool CanAct() const;
  // Puts the lines that are shown in the middle of the row's height.
  void Arrange();
  void OnClubChanged(const EventSendFriendClubStatusData* change);
  void OnAllSent();

  Ref<Image> card, actionImage;
  Ref<AvatarPicture> avatar;
  Ref<AnyLangSupport> playerName, clubName, recentMessage;
  Ref<Object> club, online, chatBtn, bigChatBtn, deleteBtn, levelBox;
  Ref<SetBadge> badge;
  Ref<Label> location, actionText, level;
  Ref<Button> actionBtn;
  Ref<CountHandler> chatBtnCount, chatCount;

  std::shared_ptr<FriendRowData> data_;

 public:
  static constexpr auto scene =
      Scene(Needs<&FriendScrollItem::card>, Needs<&FriendScrollItem::actionImage>,
            Needs<&FriendScrollItem::avatar>, Needs<&FriendScrollItem::playerName>,
            Needs<&FriendScrollItem::clubName>, Needs<&FriendScrollItem::recentMessage>,
            Needs<&FriendScrollItem::club>, Needs<&FriendScrollItem::online>,
            Needs<&FriendScrollItem::chatBtn>, Needs<&FriendScrollItem::bigChatBtn>,
            Needs<&FriendScrollItem::deleteBtn>, Needs<&FriendScrollItem::levelBox>,
            Needs<&FriendScrollItem::badge>, Needs<&FriendScrollItem::location>,
            Needs<&FriendScrollItem::actionText>, Needs<&FriendScrollItem::level>,
            Needs<&FriendScrollItem::actionBtn>, Needs<&FriendScrollItem::chatBtnCount>,
            Needs<&FriendScrollItem::chatCount>, Tap<&FriendScrollItem::OnActionBtnClicked>,
            Tap<&FriendScrollItem::OnProfileView>, Tap<&FriendScrollItem::OnChatButtonClicked>,
            Tap<&FriendScrollItem::OnClearChat>);
};

// The tag of what somebody is doing.
std::string_view GetLocationByGameModeAndType(wire::GameMode mode, wire::MatchType match);

}  // namespace game
