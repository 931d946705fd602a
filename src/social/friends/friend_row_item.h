#pragma once

#include <initializer_list>
#include <memory>
#include <string_view>

#include "engine/button.h"
#include "engine/image.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_scroll_item.h"
#include "social/avatar_picture.h"
#include "social/friends/friend_rows.h"
#include "social/set_badge.h"

namespace game {

// A row with a friend or buddy: who and where they are, and the action that the list was opened
// for.
class FriendRowItem : public BaseScrollItem {
 public:
  void SetInfo(const ScrollEntry& data) override;
  void OnActionBtnClicked();
  void OnProfileView();

  void OnCreated() override;

 protected:
  virtual void Refresh();
  bool IsOnline() const;
  bool IsReady() const;
  // Puts the lines that are shown in the middle of the row's height.
  static void Arrange(std::initializer_list<Object*> lines);

  Ref<AvatarPicture> avatar;
  Ref<AnyLangSupport> playerName, clubName;
  Ref<Object> club, online;
  Ref<SetBadge> badge;
  Ref<Label> location, actionText;
  Ref<Button> actionBtn;
  Ref<Image> actionImage;
  Ref<Object> border;  // around the button, while it can be used

  std::shared_ptr<FriendRowData> data_;

 private:
  void ShowAction();
  bool CanAct() const;
  void AllowAction(bool isAllowed);
  void OnGiftsSent();

 public:
  static constexpr auto scene = Scene(
      Needs<&FriendRowItem::avatar>, Needs<&FriendRowItem::playerName>,
      Needs<&FriendRowItem::clubName>, Needs<&FriendRowItem::club>, Needs<&FriendRowItem::online>,
      Needs<&FriendRowItem::badge>, Needs<&FriendRowItem::location>,
      Needs<&FriendRowItem::actionText>, Needs<&FriendRowItem::actionBtn>,
      Needs<&FriendRowItem::actionImage>, Optional<&FriendRowItem::border>,
      Tap<&FriendRowItem::OnActionBtnClicked>, Tap<&FriendRowItem::OnProfileView>);
};

// The tag of what somebody is doing.
std::string_view GetLocationByGameModeAndType(wire::GameMode mode, wire::MatchType match);

}  // namespace game
