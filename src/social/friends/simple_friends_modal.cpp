/*
 * Runs the list of friends with its tabs, search, foot and messages for an empty list. Initialize
 * stores what the list is for and picks a tab; from then on tabs, search and most events lead to
 * Rebuild, which collects rows for the active tab and ends in Show. The list type decides much
 * along the way: gift lists have no tabs and use the receivers view, the others use friends. The
 * search text, active tab and isNews_ are members that these steps share, so they must be set
 * before Rebuild gets to its rows.
 */
#include "social/friends/simple_friends_modal.h"

#include "account/user_manager.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "social/chat/open_chat.h"
#include "social/lobby_chat_store.h"
#include "social/modals.h"
#include "table/game_manager.h"

namespace game {
namespace {

const Components<SimpleFriendsModal> components;

// True for the lists in which somebody is picked for a gift.
bool IsPicker(FriendListType type) {
  return type == FriendListType::SendSpin || type == FriendListType::MagicRoll ||
         type == FriendListType::SendDice;
}

wire::DeepLinkType LinkTypeFor(FriendListType type) {
  if (type == FriendListType::ClubInvite) return wire::DeepLinkType::ClubInvite;
  bool isWaiting = The<GameManager>().gameState == wire::GameState::Matching;
  return isWaiting ? wire::DeepLinkType::GameInvite : wire::DeepLinkType::Referral;
}

// Moves the lower edge alone.
void SetBottom(Object& view, float bottom) {
  float below = view.Pivot().y, above = 1 - below;
  // With pivot 0.5, height 100 and position 0, the top is at 50. A bottom of -30 then gives height
  // 80 and position -15 + 25 = 10, which leaves the top at 50.
  float top = view.AnchoredPosition().y + view.SizeDelta().y * above;
  view.SetSizeDelta({view.SizeDelta().x, top - bottom});
  view.SetAnchoredPosition({view.AnchoredPosition().x, bottom * above + top * below});
}

}  // namespace

void SimpleFriendsModal::OnCreated() {
  ListenWhileShown("fb-friends-fetched", this, &SimpleFriendsModal::OnFriendsFetched);
  ListenWhileShown("buddy-update", this, &SimpleFriendsModal::OnBuddies);
  ListenWhileShown("user-get", this, &SimpleFriendsModal::Renew);
  ListenWhileShown("locale-change", this, &SimpleFriendsModal::Renew);
  ListenWhileShown("status-count-update", this, &SimpleFriendsModal::UpdateCounts);
  ListenWhileShown("update-lobby-chat-new-msg-count", this, &SimpleFriendsModal::UpdateCounts);
  ListenWhileShown("lobby-chat-add-chat-message", this, &SimpleFriendsModal::OnLine);
  ListenWhileShown("lobby-chat-brand-new-message", this, &SimpleFriendsModal::OnNewChat);
  ListenWhileShown("lobby-chat-reset", this, &SimpleFriendsModal::OnNewChat);
}

void SimpleFriendsModal::Initialize(FriendListType listType, const std::string& bottomMessage,
                                    const std::string& btnName, const std::string& openFbid) {
  // Stored before SetTab, as FirstTab, Filter and Show all read the type.
  friendListType_ = listType;
  btnName_ = btnName;
  for (const auto& button : shareBtns) {
    button->Init(LinkTypeFor(listType), listType);
  }
  tabBar->SetActive(!IsPicker(listType));
  bottomText->SetTag(bottomMessage.empty() ? "SPREAD_LOVE" : bottomMessage);
  twoBtnText->SetTag(listType == FriendListType::MagicRoll ? "TWO_BTN_DICE" : "SEND_SPIN_TO_ALL");
  searchText_.clear();
  searchField->SetText("");
  SetTab(FirstTab());
  // Comes last, so the list is already built when the chat opens.
  if (!openFbid.empty()) OpenChatWith(openFbid);
}

// --- Tabs ---

FriendType SimpleFriendsModal::FirstTab() const {
  if (friendListType_ == FriendListType::LobbyChat) return FriendType::LobbyChat;
  const auto& manager = The<FriendsManager>();
  // Friends must be loaded first; an empty fbFriends before that says nothing about whether there
  // are any.
  bool hasBuddiesOnly =
      manager.IsLoaded() && manager.fbFriends.empty() && !manager.gameBuddies.empty();
  // A gift list stays on Social even then, as it has no tabs to get back by.
  return hasBuddiesOnly && !IsPicker(friendListType_) ? FriendType::GameBuddy : FriendType::Social;
}

void SimpleFriendsModal::SetTab(FriendType tab) {
  activeTab_ = tab;
  for (int i = 0; i < int(tabsOn.size()); ++i) {
    // The pictures follow the numbers of FriendType from Social on: index 0 is Social, 1 GameBuddy
    // and 2 LobbyChat. A change to that enum has to keep this in step.
    bool isActive = i + 1 == int(tab);
    tabsOn[size_t(i)]->SetActive(isActive);
    tabsOff[size_t(i)]->SetActive(!isActive);
  }
  Rebuild();
}

void SimpleFriendsModal::ShowFbFriends() {
  Click();
  SetTab(FriendType::Social);
}

void SimpleFriendsModal::ShowGameBuddy() {
  Click();
  SetTab(FriendType::GameBuddy);
}

void SimpleFriendsModal::ShowLobbyChat() {
  Click();
  SetTab(FriendType::LobbyChat);
}

// The first line of a friend makes a row. All others change one.
void SimpleFriendsModal::OnLine() {
  UpdateCounts();
  // Both sides are counted under the same search, so 4 chats against 3 rows means a new one. On
  // the other tabs the comparison means nothing, but OnNewChat does nothing there either.
  if (ChatRows(Filter()).size() > friends->GetScrollData().size()) OnNewChat();
}

void SimpleFriendsModal::OnNewChat() {
  if (activeTab_ == FriendType::LobbyChat) Rebuild(true);
}

void SimpleFriendsModal::OnFriendsFetched() {
  if (activeTab_ == FriendType::Social) Rebuild(true);
}

// Somebody may have come or gone, or the language is another one.
void SimpleFriendsModal::Renew() { Rebuild(true); }

// A list for gifts has no tabs.
void SimpleFriendsModal::OnBuddies() {
  // Elsewhere news of buddies brings their tab to the front, whichever was open.
  IsPicker(friendListType_) ? Rebuild(true) : SetTab(FriendType::GameBuddy);
}

void SimpleFriendsModal::OpenSettings() {
  Click();
  modals::OpenProfileSettingsModal();
}

// --- The list ---

FriendFilter SimpleFriendsModal::Filter() const {
  const auto& membership = CurrentUser().clubData;
  // Only an invitation to the club leaves out its members, and only when the player has a club.
  bool wantsStrangers = friendListType_ == FriendListType::ClubInvite && membership;
  return {.search = searchText_, .ownClub = wantsStrangers ? membership->clubCode : ""};
}

void SimpleFriendsModal::Rebuild(bool isNews) {
  // Show reads this to choose between RenewData and SetData.
  isNews_ = isNews;
  // Filter and FriendRows read the current user, so nothing is built without one.
  if (!The<UserManager>().GetUser()) return;
  searchIcon->SetActive(searchText_.empty());
  searchClose->SetActive(!searchText_.empty());
  // Only ShowFriends turns these on again, so they must not linger when the tab changes.
  for (Object* part : {emptySpin.get(), emptyDice.get(), emptyInvite.get(), spinner.get()}) {
    part->SetActive(false);
  }
  UpdateCounts();
  auto& manager = The<FriendsManager>();
  if (activeTab_ == FriendType::Social) return ShowFriends();
  bool isChats = activeTab_ == FriendType::LobbyChat;
  ShowFoot(isChats ? chatNote.get() : buddyNote.get());
  if (isChats) return Show(ChatRows(Filter()), "NO_CHAT_MESSAGES_FOUND");
  // No ownClub here: buddies from the player's club stay in the list even for a club invitation.
  FriendFilter filter{.search = searchText_};
  Show(FriendRows(manager.gameBuddies, FriendType::GameBuddy, filter), "NO_GAME_BUDDY");
}

void SimpleFriendsModal::ShowFriends() {
  auto& manager = The<FriendsManager>();
  bool isLoaded = manager.IsLoaded();
  spinner->SetActive(!isLoaded);
  ScrollEntries rows =
      FriendRows(IsPicker(friendListType_) ? manager.GiftFriends() : manager.fbFriends,
                 FriendType::Social, Filter());
  bool isForAll =
      friendListType_ == FriendListType::SendSpin || friendListType_ == FriendListType::MagicRoll;
  // While friends are loading the spinner stands here instead, and a search without result gets
  // its own message from Show.
  bool isEmpty = rows.empty() && searchText_.empty() && isLoaded;
  emptySpin->SetActive(isEmpty && friendListType_ == FriendListType::SendSpin);
  emptyDice->SetActive(isEmpty && friendListType_ == FriendListType::SendDice);
  // Reads the two lines above through the objects themselves, so it has to follow them. It serves
  // every type but spins and dice.
  emptyInvite->SetActive(isEmpty && !emptySpin->IsActiveSelf() && !emptyDice->IsActiveSelf());
  if (isForAll) {
    // With nobody to send to, the buttons for sending to all go away too.
    ShowFoot(rows.empty() ? nullptr : twoBtnView.get());
  } else {
    ShowFoot(threeBtnView.get());
  }
  // An empty tag, because the pictures above already speak for an empty list; a message then
  // appears only for a search.
  Show(rows, "");
}

void SimpleFriendsModal::ShowFoot(Object* foot) {
  for (Object* each : {threeBtnView.get(), twoBtnView.get(), buddyNote.get(), chatNote.get()}) {
    // Null matches none of the four, so all are hidden, and the lists then end at kNoteHeight.
    each->SetActive(each == foot);
  }
  constexpr float kNoteHeight = 74;
  for (auto& list : {friends, receivers}) {
    SetBottom(list->Owner(), foot ? foot->Size().y : kNoteHeight);
  }
}

void SimpleFriendsModal::Show(const ScrollEntries& rows, const char* nobody) {
  bool isPicker = IsPicker(friendListType_);
  friends->Owner().SetActive(!isPicker);
  receivers->Owner().SetActive(isPicker);
  for (const ScrollEntry& entry : rows) {
    // Rows arrive without type and tag. They are filled in before the list gets them, because
    // FriendRowItem takes its button, event and gift check from them.
    auto& row = static_cast<FriendRowData&>(*entry);
    row.listType = friendListType_;
    row.btnName = btnName_;
  }
  DynamicScrollView& list = *(isPicker ? receivers : friends);
  isNews_ ? list.RenewData(rows) : list.SetData(rows);
  // No rows and no search show the tag, if there is one. No rows with a search for "ann" show the
  // text for no results with "ann" on a second line.
  bool hasMessage = rows.empty() && (*nobody || !searchText_.empty());
  message->Owner().SetActive(hasMessage);
  if (!hasMessage) return;
  if (searchText_.empty()) return message->SetTag(nobody);
  message->SetText(Localized("NO_SEARCH_RESULTS_FOUND_FOR") + "\n" + searchText_);
}

void SimpleFriendsModal::UpdateCounts() {
  const UserData* player = The<UserManager>().GetUser();
  if (!player) return;
  auto& manager = The<FriendsManager>();
  size_t all = manager.gameBuddies.size() + manager.fbFriends.size();
  // Reads like 3/20 ONLINE, with friends and buddies added up for the second number.
  onlineCount->SetText(std::to_string(manager.friendsActive) + "/" + std::to_string(all) + " " +
                       characters::Upper(Localized("ONLINE")));
  chatBadge->UpdateCount(FriendChats().GetLobbyMessageCount("", true));
}

// --- Search ---

void SimpleFriendsModal::OnSearchTextChange(const std::string& text) {
  searchText_ = text;
  Rebuild();
}

void SimpleFriendsModal::OnSearchClose() {
  searchField->SetText("");
  searchField->Unfocus();
  // Called directly, so the full list returns whether or not the field reports a text set by code.
  OnSearchTextChange("");
}

}  // namespace game
