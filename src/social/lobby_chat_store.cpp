#include "social/lobby_chat_store.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "account/user_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/prefs.h"
#include "foundation/waitlist_manager.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/network.h"
#include "services/mobile_services_manager.h"
#include "social/friends_manager.h"
#include "wire/formatter.h"

namespace game {
namespace {

using wire::LobbyChatMessage;
using Formatter = wire::Formatter<wire::Naming::Keys>;

constexpr const char* kToastEvent = "open-lobby-chat-slider";
constexpr const char* kOwnName = "You";  // on the lines that the player writes
constexpr float kToastDelay = 1;
constexpr int64_t kTicksPerSecond = wire::DateTime::Ticks::period::den;
constexpr int64_t kOldest = 100 * 365 * YRTime::ONE_DAY;
constexpr int64_t kTicksPerHour = 3600 * kTicksPerSecond;
// The same line can come twice; its age is in whole seconds.
constexpr int64_t kSameTime = 2 * kTicksPerSecond;

bool IsFriend(std::string_view fbid) {
  auto& friends = The<FriendsManager>();
  return (friends.IsGameBuddy(fbid) || friends.IsFbFriend(fbid));
}

// Lines arrive with their age and are held with their time.
LobbyChatMessage WithTime(LobbyChatMessage line) {
  int64_t age = std::clamp<int64_t>(line.timeDifference, 0, kOldest);
  line.timeDifference = YRTime::LocalTicks() - age * kTicksPerSecond;
  return line;
}

// Some servers number the lines behind the reader's id, as "42:1007". By that a line is known again
// whenever it comes; by its time only when it comes at once.
bool IsSameLine(const LobbyChatMessage& held, const LobbyChatMessage& line) {
  return held.RecipientFbid == line.RecipientFbid && held.msgType == line.msgType &&
         held.message == line.message &&
         (line.RecipientFbid.find(':') != std::string::npos ||
          std::abs(held.timeDifference - line.timeDifference) <= kSameTime);
}

// 0 for a line without a number.
int64_t NumberOf(const LobbyChatMessage& line) {
  size_t colon = line.RecipientFbid.find(':');
  return colon == std::string::npos ? 0 : std::atoll(line.RecipientFbid.c_str() + colon + 1);
}

// Ages are told in whole seconds, and on a bad connection a line can take long; the numbers know
// which came first.
void CorrectTimes(wire::List<LobbyChatMessage>& lines) {
  constexpr int64_t kLongestWay = 30 * kTicksPerSecond;
  std::vector<LobbyChatMessage*> numbered;
  for (LobbyChatMessage& line : lines) {
    if (NumberOf(line) > 0) numbered.push_back(&line);
  }
  std::ranges::sort(numbered, {}, [](const LobbyChatMessage* line) {
    return std::pair<std::string_view, int64_t>(line->fbID, NumberOf(*line));
  });
  // What is late moves up, so that the player's answers stay below what they answer.
  for (size_t i = numbered.size(); i-- > 1;) {
    LobbyChatMessage& before = *numbered[i - 1];
    const LobbyChatMessage& line = *numbered[i];
    int64_t late = before.timeDifference - line.timeDifference;
    if (before.fbID == line.fbID && late >= 0 && late <= kLongestWay) {
      before.timeDifference = line.timeDifference - 1;
    }
  }
}

// Several players can share a phone.
std::string CountsOf(const std::string& fbid) {
  return std::string(Prefs::LobbyChatNewMessageCount) + "::" + fbid;
}

bool CameByNotification() {
  return !The<MobileServicesManager>().LobbyChatNotificationOpenedFbid.empty();
}

}  // namespace

// --- Start ---

void LobbyChatStore::LobbyChatOperations() {
  ready_ = false;
  sortedLobbyChats.clear();
  lobbyChats = wire::List<LobbyChatMessage>::Empty();
  lobbyChatMessageCount.clear();
  GetUnreadMessageCount();
  The<FriendsManager>().ReadLobbyChats();
}

void LobbyChatStore::AddStoredChats(const wire::List<LobbyChatMessage>& chats) {
  if (lobbyChats.IsNull()) return;
  int64_t now = YRTime::LocalTicks(), latest = now - 24 * kTicksPerHour;
  Lines lines(chats.begin(), chats.end());
  // Some came while the phone's clock was ahead. What the server has kept since is newer all the
  // same.
  for (LobbyChatMessage& line : std::views::reverse(lines)) {
    if (line.timeDifference > now) line.timeDifference = latest + 1;
    latest = std::max(latest, line.timeDifference);
  }
  for (const LobbyChatMessage& line : lines) {
    if (!IsFriend(line.fbID)) continue;
    int64_t hours = (now - line.timeDifference) / kTicksPerHour;
    // Whoever was away for weeks has yet to read what friends wrote meanwhile.
    bool isUnread = GetLobbyMessageCount(line.fbID, false) > 0;
    bool isShown = hours < CHAT_MESSAGE_AUTO_EXPIRE || isUnread;
    isShown ? lobbyChats.push_back(line) : expired_.push_back(line);
  }
  SortConversations();
  ready_ = true;
  // The server tells all that it keeps each time, also what has come live.
  for (LobbyChatMessage& line : std::exchange(earlyLive_, {})) Add(std::move(line));
  for (const Lines& fetched : std::exchange(earlyFetched_, {})) Merge(fetched);
}

void LobbyChatStore::GetUnreadMessageCount() {
  std::string key = CountsOf(ownFbid_);
  // There was one for everybody once. It goes to who plays next.
  if (YRPlayerPrefs::HasKey(Prefs::LobbyChatNewMessageCount)) {
    YRPlayerPrefs::SetString(key, YRPlayerPrefs::GetString(Prefs::LobbyChatNewMessageCount));
    YRPlayerPrefs::DeleteKey(Prefs::LobbyChatNewMessageCount);
  }
  std::string text = YRPlayerPrefs::GetString(key);
  if (text.empty()) return;
  lobbyChatMessageCount.clear();
  Senders stored;
  try {
    wire::JsonReader in(text);
    Formatter::Read(in, stored);
  } catch (const wire::JsonError&) {
    return;
  }
  for (const auto& [friendId, count] : stored) {
    if (IsFriend(friendId)) lobbyChatMessageCount[friendId] = count;
  }
}

void LobbyChatStore::FetchLobbyChats() {
  The<FriendsManager>().keptLines.Begin();
  Network::Send("ch", "FLC", wire::LobbyChatInfo{.fbID = ownFbid_});
}

// --- New lines ---

void LobbyChatStore::AddAndSortLobbyChats(const wire::List<wire::Box<LobbyChatMessage>>& chats) {
  Lines fetched;
  for (const auto& line : chats) {
    if (line) fetched.push_back(WithTime(*line));
  }
  if (ready_) return Merge(fetched);
  earlyFetched_.push_back(std::move(fetched));
}

// Each held line stands for one of the fetched: people do write the same twice.
void LobbyChatStore::Merge(const Lines& fetched) {
  Senders senders;
  IdMap<Lines> held = sortedLobbyChats;
  for (const LobbyChatMessage& line : expired_) held[line.fbID].push_back(line);
  Lines fresh;
  for (const LobbyChatMessage& line : fetched) {
    if (!IsFriend(line.fbID) || IsTooOld(line)) continue;
    Lines& lines = held[line.fbID];
    auto same =
        std::ranges::find_if(lines, [&](const auto& each) { return IsSameLine(each, line); });
    if (same != lines.end()) {
      lines.erase(same);
      continue;
    }
    fresh.push_back(line);
    ++senders[line.fbID];
    AddNewMessageCount(line.fbID);
  }
  // Of two with the same time the later one is the newer.
  lobbyChats.insert(lobbyChats.begin(), fresh.rbegin(), fresh.rend());
  CorrectTimes(lobbyChats);
  std::ranges::stable_sort(lobbyChats, std::greater(), &LobbyChatMessage::timeDifference);
  SortConversations();
  CutConversations();
  CorrectCounts();
  if (!lobbyChatMessageCount.empty()) SaveNewMessageCount();
  if (!senders.empty()) AnnounceFetched(senders);
}

// It would be cut off at once, and may have been before.
bool LobbyChatStore::IsTooOld(const LobbyChatMessage& line) const {
  const Lines& lines = Conversation(line.fbID);
  return std::ssize(lines) >= CHAT_MESSAGE_CAP_PER_USER &&
         line.timeDifference < lines.back().timeDifference;
}

void LobbyChatStore::AddLobbychat(LobbyChatMessage message) {
  message = WithTime(std::move(message));
  ready_ ? Add(std::move(message)) : earlyLive_.push_back(std::move(message));
}

void LobbyChatStore::Add(LobbyChatMessage line) {
  // What the player wrote on another phone belongs to the friend's conversation as well.
  bool fromElsewhere = line.fbID == ownFbid_;
  if (fromElsewhere) std::swap(line.fbID, line.RecipientFbid);
  if (!IsFriend(line.fbID)) return;
  bool isOwn = line.RecipientFbid == ownFbid_;
  bool brandNew = !sortedLobbyChats.contains(line.fbID);
  // A friend's line may name its reader, and is unread all the same.
  bool writtenHere = isOwn && line.name == kOwnName;
  if (!fromElsewhere && !writtenHere) AddNewMessageCount(line.fbID);
  lobbyChats.insert(lobbyChats.begin(), line);
  auto& conversation = sortedLobbyChats[line.fbID];
  conversation.insert(conversation.begin(), line);
  sortedLobbyChats.MoveToFront(line.fbID);
  SaveNewMessageCount();
  if (!isOwn) QueueToast({{line.fbID, 1}}, brandNew, false);
}

// --- Order ---

void LobbyChatStore::SortConversations() {
  sortedLobbyChats.clear();
  for (const LobbyChatMessage& line : lobbyChats) sortedLobbyChats[line.fbID].push_back(line);
}

void LobbyChatStore::CutConversations() {
  Senders seen;
  size_t before = lobbyChats.size();
  std::erase_if(lobbyChats, [&](const LobbyChatMessage& line) {
    return ++seen[line.fbID] > CHAT_MESSAGE_CAP_PER_USER;
  });
  if (lobbyChats.size() != before) SortConversations();
}

void LobbyChatStore::CorrectCounts() {
  Senders unread = std::exchange(lobbyChatMessageCount, Senders::Empty());
  for (const auto& [friendId, count] : unread) {
    const auto* lines = sortedLobbyChats.Get(friendId);
    if (lines) lobbyChatMessageCount[friendId] = std::min<int32_t>(count, std::ssize(*lines));
  }
}

// --- Unread lines ---

void LobbyChatStore::AddNewMessageCount(const std::string& friendId) {
  if (friendId != ownFbid_) ++lobbyChatMessageCount[friendId];
}

void LobbyChatStore::SaveNewMessageCount() {
  wire::JsonWriter out;
  Formatter::Write(out, lobbyChatMessageCount);
  YRPlayerPrefs::SetString(CountsOf(ownFbid_), out.Take());
}

int LobbyChatStore::GetLobbyMessageCount(std::string_view friendId, bool needTotalCount) const {
  if (!needTotalCount) {
    const int32_t* count = lobbyChatMessageCount.Get(friendId);
    return count ? *count : 0;
  }
  int total = 0;
  for (const auto& [sender, count] : lobbyChatMessageCount) total += count;
  return total;
}

void LobbyChatStore::LobbyMessageRead(const std::string& friendId) {
  if (!HasStarted()) return;  // the others' counts have yet to be read
  lobbyChatMessageCount.erase(friendId);
  SaveNewMessageCount();
  Raise("update-lobby-chat-new-msg-count");
}

// --- Conversations ---

const std::vector<LobbyChatMessage>& LobbyChatStore::Conversation(std::string_view friendId) const {
  static const Lines none;
  const Lines* lines = sortedLobbyChats.Get(friendId);
  return lines ? *lines : none;
}

void LobbyChatStore::ClearConversation(const std::string& friendId) {
  if (sortedLobbyChats.erase(friendId) == 0) return;
  std::erase_if(lobbyChats, [&](const LobbyChatMessage& line) { return line.fbID == friendId; });
  LobbyMessageRead(friendId);
  Raise("lobby-chat-reset");
  // Else the server would bring back what it still keeps.
  The<FriendsManager>().ConfirmLobbyChats();
}

// --- Toasts ---

void LobbyChatStore::AnnounceFetched(const Senders& senders) {
  The<UserManager>().After(kToastDelay, [self = Ref<LobbyChatStore>(this), senders] {
    if (!self) return;
    if (!CameByNotification()) self->QueueToast(senders, false, true);
    Raise("lobby-chat-fetched");
  });
}

// About the newest line.
void LobbyChatStore::QueueToast(const Senders& senders, bool brandNew, bool fetched) {
  if (lobbyChats.empty()) return;
  The<WaitlistManager>().AddNewWaitlist(
      [self = Ref<LobbyChatStore>(this), senders, latest = lobbyChats.front(), brandNew, fetched] {
        if (self) self->ShowLobbyMessageToast(senders, latest, brandNew, fetched);
      },
      WaitlistType::LobbyChatToast, "", 0, 0, true, fetched ? Priority::HIGH : Priority::NORMAL);
}

void LobbyChatStore::ShowLobbyMessageToast(const Senders& senders, const LobbyChatMessage& latest,
                                           bool brandNew, bool isBeforePopups) {
  bool isRead = senders.size() == 1 && GetLobbyMessageCount(senders.begin()->first, false) == 0;
  if (isRead || CameByNotification()) return;
  EventLobbyChatSliderData slider;
  slider.name = latest.name;
  slider.fbid = latest.fbID;
  slider.message = latest.message;
  slider.type = static_cast<int>(latest.msgType);
  slider.uniqueUsersCount = static_cast<int>(senders.size());
  slider.isBeforePopups = isBeforePopups;
  for (const auto& [sender, count] : senders) slider.intInfo += count;
  Raise(kToastEvent, slider);
  if (brandNew) Raise("lobby-chat-brand-new-message");
}

}  // namespace game
