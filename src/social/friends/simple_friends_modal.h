#pragma once

#include <string>
#include <vector>

#include "engine/input_field.h"
#include "engine/label.h"
#include "foundation/base_modal.h"
#include "foundation/dynamic_scroll_view.h"
#include "foundation/widgets/count_handler.h"
#include "social/friends/friend_rows.h"
#include "social/share_btn.h"

namespace game {

// The list of friends, of game buddies and of chats, from which the player picks somebody for what
// the list was opened for.
class SimpleFriendsModal : public BaseModal {
 public:
  void Initialize(FriendListType listType, const std::string& bottomMessage,
                  const std::string& btnName, const std::string& openFbid);

  void ShowFbFriends();
  void ShowGameBuddy();
  void ShowLobbyChat();
  void OnSearchTextChange(const std::string& text);
  void OnSearchClose();
  void OpenSettings();

  void OnCreated() override;

 private:
  FriendType FirstTab() const;
  void SetTab(FriendType tab);
  // Builds the shown tab anew. With news the player stays where they have scrolled.
  void Rebuild(bool isNews = false);
  void ShowFriends();
  void Show(const ScrollEntries& rows, const char* nobody);
  void ShowFoot(Object* foot);
  void UpdateCounts();
  void OnLine();
  void OnNewChat();
  void OnFriendsFetched();
  void Renew();
  void OnBuddies();
  FriendFilter Filter() const;

  // The second one shows who can be given something.
  Ref<DynamicScrollView> friends, receivers;
  std::vector<Ref<Object>> tabsOff, tabsOn;  // friends, buddies, chats
  Ref<Object> tabBar, spinner, searchIcon, searchClose;
  // Below the list: ways to invite others, to give to all, or a note.
  Ref<Object> threeBtnView, twoBtnView, buddyNote, chatNote;
  Ref<Object> emptySpin, emptyDice, emptyInvite;
  Ref<Label> message, bottomText, twoBtnText, onlineCount;
  Ref<InputField> searchField;
  Ref<CountHandler> chatBadge;
  std::vector<Ref<ShareBtn>> shareBtns;

  FriendListType friendListType_ = FriendListType::NoAction;
  std::string btnName_;
  FriendType activeTab_ = FriendType::Social;
  std::string searchText_;
  bool isNews_ = false;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&SimpleFriendsModal::friends>,
            Needs<&SimpleFriendsModal::receivers>, Needs<&SimpleFriendsModal::tabsOff>,
            Needs<&SimpleFriendsModal::tabsOn>, Needs<&SimpleFriendsModal::tabBar>,
            Needs<&SimpleFriendsModal::spinner>, Needs<&SimpleFriendsModal::searchIcon>,
            Needs<&SimpleFriendsModal::searchClose>, Needs<&SimpleFriendsModal::threeBtnView>,
            Needs<&SimpleFriendsModal::twoBtnView>, Needs<&SimpleFriendsModal::buddyNote>,
            Needs<&SimpleFriendsModal::chatNote>, Needs<&SimpleFriendsModal::emptySpin>,
            Needs<&SimpleFriendsModal::emptyDice>, Needs<&SimpleFriendsModal::emptyInvite>,
            Needs<&SimpleFriendsModal::message>, Needs<&SimpleFriendsModal::bottomText>,
            Needs<&SimpleFriendsModal::twoBtnText>, Needs<&SimpleFriendsModal::onlineCount>,
            Needs<&SimpleFriendsModal::searchField>, Needs<&SimpleFriendsModal::chatBadge>,
            Needs<&SimpleFriendsModal::shareBtns>, Tap<&SimpleFriendsModal::ShowFbFriends>,
            Tap<&SimpleFriendsModal::ShowGameBuddy>, Tap<&SimpleFriendsModal::ShowLobbyChat>,
            Tap<&SimpleFriendsModal::OnSearchTextChange>, Tap<&SimpleFriendsModal::OnSearchClose>,
            Tap<&SimpleFriendsModal::OpenSettings>);
};

}  // namespace game
