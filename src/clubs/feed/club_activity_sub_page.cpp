#include "clubs/feed/club_activity_sub_page.h"

#include <algorithm>

#include "account/user_manager.h"
#include "clubs/feed/club_chat_scroll_item.h"
#include "clubs/feed/feed_order.h"
#include "clubs/info/club_texts.h"
#include "clubs/modals.h"
#include "engine/component_type.h"
#include "engine/graphic.h"
#include "engine/tween.h"
#include "engine/world.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "net/modals.h"
#include "net/network.h"
#include "social/chat/club_post.h"
#include "social/chat_manager.h"
#include "social/club_manager.h"
#include "social/friend_list_type.h"
#include "social/modals.h"
#include "wire/social/club_directory.h"
#include "wire/social/club_join.h"
#include "wire/social/club_rights.h"

namespace game {
namespace {

using Kind = wire::ChatMessageType;

const Components<ClubActivitySubPage> components;

constexpr size_t kLongestLine = 60;
constexpr float kAtNewest = 0.01f;
constexpr const char* kSweep = "expired";
constexpr float kSweepSeconds = 4;

const wire::Box<wire::ClubData>& Club() { return The<ClubManager>().clubData; }

// None outside a club.
const wire::UserClubData* Membership() {
  const UserData* user = The<UserManager>().GetUser();
  return user ? user->clubData.get() : nullptr;
}

bool IsLeading() {
  const auto* membership = Membership();
  return membership && wire::IsLeading(membership->designation);
}

bool IsConversation(Kind type) {
  return type == Kind::Text || type == Kind::Info || type == Kind::Emoji ||
         type == Kind::GameResult;
}

}  // namespace

// --- Coming and going ---

void ClubActivitySubPage::OnCreated() {
  ListenWhileShown("send-clubupdate", this, &ClubActivitySubPage::UpdateUserClub);
  ListenWhileShown("send-clubinvite", this, &ClubActivitySubPage::ClubInvite);
  ListenWhileShown("send-club-status-update", this, &ClubActivitySubPage::UpdateOnlineCount);
  ListenWhileShown("send-self-clubmember-list", this, &ClubActivitySubPage::CheckInviteBtn);
  ListenWhileShown("locale-change", this, &ClubActivitySubPage::UpdateOnlineCount);
  ListenWhileShown("full-spinner-layer", this, &ClubActivitySubPage::ShowLoader);
  ListenWhileShown("get-club-requests", this, &ClubActivitySubPage::GetRequests);
  ListenWhileShown("show-requests", this, &ClubActivitySubPage::ShowClubRequests);
  ListenWhileShown("remove-user-item", this, &ClubActivitySubPage::ShowClubRequests);
  ListenWhileShown("re-order-chats", this, &ClubActivitySubPage::SortChatMessage);
  // Lines come while another page is open, too, and the server sends each of them once.
  Listen("send-chatdata-list", this, &ClubActivitySubPage::PopulateChatList);
  Listen("send-message", this, &ClubActivitySubPage::UpdateChatList);
  Listen("remove-request", this, &ClubActivitySubPage::RemoveRequest);
  Listen("chat-spinner", this, &ClubActivitySubPage::ToggleGrayScale);
  Listen("reconnect", this, &ClubActivitySubPage::OnReconnected);
  // The feed begins anew with every lobby.
  The<ChatManager>().Reload();
  if (const auto* membership = Membership()) Network::Send("us", "CML", membership->clubCode);
}

void ClubActivitySubPage::OnEnabled() {
  if (!The<UserManager>().GetUser()) return;
  for (auto& part : {downBtn, notifIcon, keyboard}) part->SetActive(false);
  askPopup->ClosePopup();
  emojiLayer->CloseLayer();
  auto* item = Owner().GetInParents<TableItem>();
  ShowTab(item && item->option ? kLeague : kActivity);
  Raise("new-message-notif", 0);
  if (Membership()) ShowClub();
  ShowWaiting();
  Repeat(kSweep, kSweepSeconds, kSweepSeconds, [this] { chatScrollView->CleanRequestMessages(); });
  GetRequests();
  // Whoever has come into the club by a tap on this page may still be tapping on 'Join'.
  hasJustJoined_ = item && item->Owner().WasActive();
  ShieldFeed();  // its lines may come before the next frame
}

void ClubActivitySubPage::OnDisabled() { CancelRepeat(kSweep); }

void ClubActivitySubPage::ShowClub() {
  ShowHeader();
  if (!Club()) {
    // What is there or still comes may be of another club, and the page closed again when this one
    // is known.
    The<ChatManager>().Reload();
    The<ChatManager>().isDirty = true;
    chatScrollView->ClearAll();
    return Network::Send("us", "CD", Membership()->clubCode);
  }
  if (The<ChatManager>().CheckDirty()) return Reload();
  chatScrollView->GetScrollData().IsNull() ? FetchPage() : SortChatMessage();
}

// The club, a page of its feed, or the word that the player's last line has arrived.
void ClubActivitySubPage::ShowWaiting() {
  bool isComing = !Club() || The<ChatManager>().requestSend;
  spinner->SetActive(isComing);
  for (auto& button : {chatBtn, askBtn, emojiBtn}) SetGrey(*button, isComing || messageInProcess);
}

void ClubActivitySubPage::ShowTab(Tab tab) {
  for (size_t i = 0; i < containers.size(); ++i) {
    containers[i]->SetActive(i == tab);
    tabsOn[i]->SetActive(i == tab);
    tabsOff[i]->SetActive(i != tab);
  }
  if (auto* item = Owner().GetInParents<TableItem>()) item->option = tab;
}

void ClubActivitySubPage::OnClickActivity() {
  Click();
  ShowTab(kActivity);
}

void ClubActivitySubPage::OnClickLeague() {
  Click();
  ShowTab(kLeague);
}

void ClubActivitySubPage::OnOutsSideAreaClick() { Raise("close_member_info"); }

void ClubActivitySubPage::ShowLoader() { The<ModalManager>().OpenLoaderModal(""); }

void ClubActivitySubPage::OnUpdate() {
  ShowWaiting();
  ShieldFeed();
  if (!containers[kActivity]->IsActive()) return;
  const ScrollEntries& lines = chatScrollView->GetScrollData();
  welcome->SetActive(!lines.IsNull() && lines.empty() && !spinner->IsActiveSelf());
  if (Club() && chatScrollView->HasReachedTop()) FetchPage();
  float scrolled = Feed().NormalisedPosition().y;
  if (scrolled <= 0) notifIcon->SetActive(false);
  if (scrolled <= kAtNewest) {
    downBtn->SetActive(false);
  } else if (!chatScrollView->IsContentHeightLessThanScrollHeight()) {
    downBtn->SetActive(true);
  }
}

// One gives there and joins games: a late tap on what has lain in front is not meant for it.
void ClubActivitySubPage::ShieldFeed() {
  constexpr double kLateTap = 0.4, kTimeToSee = 1;
  double now = World::Current()->Now();
  bool isCovered =
      askPopup->Owner().IsActive() || emojiLayer->Owner().IsActive() || keyboard->IsActive();
  if (isCovered) shieldedUntil_ = now + kLateTap;
  if (hasJustJoined_ && chatScrollView->GetScrollData().empty()) shieldedUntil_ = now + kTimeToSee;
  Feed().Owner().Get<Group>()->interactable = now >= shieldedUntil_;
}

void ClubActivitySubPage::OnClickDownBtn() { ScrollTo(Feed(), 0, 0.5f).SetEase(Ease::kLinear); }

// --- Lines that come ---

void ClubActivitySubPage::FetchPage() {
  const auto* membership = Membership();
  if (membership) The<ChatManager>().FetchChatMessages(wire::ChatType::CLUB, membership->clubCode);
}

void ClubActivitySubPage::PopulateChatList(const EventSendChatMessageListData& page) {
  if (page.type == wire::ChatType::GAME || !page.list || !Club()) return;
  if (std::exchange(isOutdated_, false)) return UpdateUserClub();
  auto lines = ScrollEntries::Empty();
  for (const wire::ClubChatMessage& line : *page.list) {
    lines.push_back(ClubChatScrollData::Of(line));
  }
  // At once: a page that still waits when the player is fetched after a break begins anew.
  ShowWaiting();
  if (chatScrollView->GetScrollData().empty()) {
    chatScrollView->SetData(InFeedOrder(lines, CurrentUser().gameCode));
  } else {
    chatScrollView->AddDataToList(lines);
  }
  Raise("send-club-status-update");
}

void ClubActivitySubPage::UpdateChatList(const EventSendChatMessage& sent) {
  if (!sent.msg || sent.msg->chatType == wire::ChatType::GAME) return;
  auto line = ClubChatScrollData::Of(*sent.msg);
  bool isOffer = line->type == Kind::ClubOffer;
  if (IsConversation(line->type)) {
    chatScrollView->AddElementInFront(line);
  } else {
    chatScrollView->UpdateIfExits(line);
  }
  bool isBelow = chatScrollView->HasInitialized() && Feed().NormalisedPosition().y >= kAtNewest &&
                 !chatScrollView->IsContentHeightLessThanScrollHeight();
  notifIcon->SetActive(isBelow);
  if (!isOffer) news->Play();
}

void ClubActivitySubPage::SortChatMessage() {
  const ScrollEntries& lines = chatScrollView->GetScrollData();
  if (!lines.IsNull()) chatScrollView->SetData(InFeedOrder(lines, CurrentUser().gameCode));
}

void ClubActivitySubPage::RemoveRequest(const std::string& gameCode) {
  chatScrollView->RemoveRequestMessage(gameCode);
}

// Another club, or the same one read anew.
void ClubActivitySubPage::UpdateUserClub() {
  const auto* membership = Membership();
  if (membership && !Club()) return ShowClub();
  // A page that is on its way would mix with those of a new start. The newest one will do.
  if (membership && The<ChatManager>().requestSend) {
    isOutdated_ = !chatScrollView->GetScrollData().empty();
    return ShowHeader();
  }
  The<ChatManager>().Reload();
  chatScrollView->ClearAll();
  if (membership) ShowClub();
}

// Whoever looks at another page reads the feed anew when they are back, unless a line of their own
// may have to go out again.
void ClubActivitySubPage::OnReconnected() {
  if (Owner().IsActive() || The<ChatManager>().IsUnsure()) Reload();
}

// After a break, lines may be missing.
void ClubActivitySubPage::Reload() {
  askPopup->ClosePopup();
  if (Club()) {
    chatScrollView->ClearAll();
    The<ChatManager>().Reconnect();
    CheckInviteBtn();
  } else if (Membership()) {
    ShowClub();  // the question for it may be lost
  }
  messageInProcess = false;
}

// --- Lines of the player ---

// 0 when a line was written: the newest one is grey until the server has it.
void ClubActivitySubPage::ToggleGrayScale(int state) {
  messageInProcess = state == 0;
  const ScrollEntries& lines = chatScrollView->GetScrollData();
  for (size_t i = 0; i < lines.size(); ++i) {
    static_cast<ClubChatScrollData&>(*lines[i]).isWaiting = messageInProcess && i == 0;
  }
  for (const auto& row : chatScrollView->GetScrollItems()) {
    if (auto* item = row ? row->Owner().Get<ClubChatScrollItem>() : nullptr) item->ShowWaiting();
  }
}

bool ClubActivitySubPage::CanPost() {
  const UserData& user = CurrentUser();
  // One that is over is lifted by this.
  if (user.banLevel != 0) modals::ShowChatBan(user.banLevel, user.banTimeLeft);
  return user.banLevel == 0 && !messageInProcess;
}

void ClubActivitySubPage::OnClickChatBtn() {
  Raise("close_member_info");
  if (!CanPost() || The<ChatManager>().requestSend || !Club()) return;
  Click();
  if (modals::CanShowNetworkError(true)) return;
  keyboard->SetActive(true);
  typed->SetText("");
  typed->Focus();
}

// What can't go out yet stays in the field.
void ClubActivitySubPage::OnTyped(const std::string& text) {
  if (modals::CanShowNetworkError(true)) return;
  std::string line = WithoutPairs(text);
  if (CountUnits(line) > kLongestLine) return FloatMessage("MSG_LENGTH_EXCEDDED");
  if (line.empty() || PostToClub(NewClubLine(Kind::Text, line))) StopTyping();
}

void ClubActivitySubPage::OnClickAskBtn() {
  if (messageInProcess) return;
  Click();
  askPopup->Owner().SetActive(true);
}

void ClubActivitySubPage::OnClickEmojiBtn() {
  if (!CanPost()) return;
  Click();
  emojiLayer->ShowLayer();
}

// --- The header ---

void ClubActivitySubPage::ShowHeader() {
  clubName->SetLangText(Membership()->ClubName);
  badge->SetBadgeIconByID(Membership()->BadgeID);
  CheckInviteBtn();
  UpdateOnlineCount();
}

void ClubActivitySubPage::UpdateOnlineCount() {
  if (!Club()) return;
  int members = std::max(1, int(Club()->memberData.size()));
  int there = std::clamp(The<ClubManager>().onlineCount, 1, members);
  online->SetText(Localized("ONLINE") + ": " + std::to_string(there) + "/" +
                  std::to_string(members));
  CheckInviteBtn();
}

void ClubActivitySubPage::CheckInviteBtn() {
  for (auto& button : {inviteBtn, firstInvite}) button->SetActive(!Membership() || IsLeading());
}

void ClubActivitySubPage::OnClickInviteBtn() {
  Raise("close_member_info");
  Click();
  if (modals::CanShowNetworkError(true) || !Club()) return;
  if (int(Club()->memberData.size()) >= CurrentUser().clubMaxMembers) {
    return FloatMessage("CLUB_FULL");
  }
  modals::OpenFriendPicker(FriendListType::ClubInvite, "LOGIN_WITH_FB", "INVITE", "INVITE_FRIENDS");
}

void ClubActivitySubPage::ClubInvite(const std::string& fbid) {
  if (modals::CanShowNetworkError(true) || fbid.empty()) return;
  Network::Send("us", "CI", wire::Text(fbid));
}

void ClubActivitySubPage::OpenClubInfoModal() {
  Raise("close_member_info");
  Click();
  if (Club()) modals::OpenClubInfoModal(Club()->clubCode);
}

void ClubActivitySubPage::GetRequests() {
  clubRequests->SetActive(false);
  if (!IsLeading() || !Club() || Club()->type != wire::ClubType::CLOSE) return;
  Network::Send("us", "CUJR", Membership()->clubCode);
}

void ClubActivitySubPage::ShowClubRequests() {
  size_t waiting = The<UserManager>().joinRequests.size();
  requests->SetText(std::to_string(waiting));
  clubRequests->SetActive(waiting > 0);
}

void ClubActivitySubPage::OpenClubRequestsModal() {
  Raise("close_member_info");
  Click();
  if (!Club()) return;
  modals::OpenClubRequestsModal(*Club());
  auto waiting = Filled(The<UserManager>().joinRequests);
  Raise("send-requests-list", EventClubRequestsData{.list = &waiting});
}

}  // namespace game
