#pragma once

#include "foundation/event_payloads.h"
#include "foundation/widgets/count_handler.h"
#include "social/friends/friend_row_item.h"

namespace game {

// The row of the three lists, with the way to the chat. Among the chats it shows the latest line in
// place of club and action.
class FriendScrollItem : public FriendRowItem {
 public:
  void OnChatButtonClicked();
  void OnClearChat();

  void OnCreated() override;

 protected:
  void Refresh() override;

 private:
  void UpdateChatCount();
  void OnClubChanged(const EventSendFriendClubStatusData* change);

  Ref<Image> card;
  Ref<AnyLangSupport> recentMessage;
  Ref<Object> chatBtn, bigChatBtn, deleteBtn, levelBox;
  Ref<Label> level;
  Ref<CountHandler> chatBtnCount, chatCount;

 public:
  static constexpr auto scene =
      Scene(Extends<FriendRowItem>, Needs<&FriendScrollItem::card>,
            Needs<&FriendScrollItem::recentMessage>, Needs<&FriendScrollItem::chatBtn>,
            Needs<&FriendScrollItem::bigChatBtn>, Needs<&FriendScrollItem::deleteBtn>,
            Needs<&FriendScrollItem::levelBox>, Needs<&FriendScrollItem::level>,
            Needs<&FriendScrollItem::chatBtnCount>, Needs<&FriendScrollItem::chatCount>,
            Tap<&FriendScrollItem::OnChatButtonClicked>, Tap<&FriendScrollItem::OnClearChat>);
};

// The row where somebody is picked for a gift: the role in the club, and no chat.
class FriendBuddyScrollItem : public FriendRowItem {
 protected:
  void Refresh() override;

 public:
  static constexpr auto scene = Scene(Extends<FriendRowItem>);
};

}  // namespace game
