#include "social/chat_manager.h"

#include <algorithm>
#include <charconv>
#include <utility>

#include "account/answer_dispatch.h"
#include "account/user_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/singleton_steps.h"
#include "foundation/yr_time.h"
#include "net/network.h"
#include "net/routers.h"
#include "social/club_manager.h"
#include "social/friends_manager.h"
#include "social/lobby_chat_store.h"
#include "table/game_manager.h"
#include "table/moments.h"
#include "wire/social/lobby_chat.h"

namespace game {

template class Singleton<ChatManager>;

namespace {

using wire::ChatMessageType;
using wire::ClubChatMessage;

constexpr int64_t kLongestTimeLeft = 3'000'000;
constexpr std::string_view kNoMoreLines = "3";

bool IsRequest(ChatMessageType type) {
  return type == ChatMessageType::RequestCoin || type == ChatMessageType::RequestGem ||
         type == ChatMessageType::RequestDice;
}
// Lapses, and is no part of the conversation that is counted.
bool IsOpenItem(ChatMessageType type) {
  return IsRequest(type) || type == ChatMessageType::GameInvite;
}
// Pages are counted in these.
bool IsCounted(ChatMessageType type) {
  return type >= ChatMessageType::Text && type < ChatMessageType::ClubOffer && !IsOpenItem(type);
}

bool IsOwn(const ClubChatMessage& line) {
  const UserData* player = The<UserManager>().GetUser();
  return player && player->gameCode == line.gameCode;
}

// How often the player has said just that, and nothing else of its type since.
int TimesSaid(const ClubChatMessage& line,
              const wire::List<wire::Box<ClubChatMessage>>& newestFirst) {
  int times = 0;
  for (const auto& other : newestFirst) {
    if (!other || other->type != line.type || other->gameCode != line.gameCode) continue;
    if (other->Text != line.Text) break;
    ++times;
  }
  return times;
}

void Show(const ClubChatMessage& line) {
  EventSendChatMessage data;
  data.msg = &line;
  Raise("send-message", data);
}

// --- What happened to members ---

// What the text of a club's news holds.
namespace InfoMessageTypes {
constexpr std::string_view Promoted = "PM";
constexpr std::string_view Demoted = "DM";
constexpr std::string_view Kicked = "KD";
constexpr std::string_view Left = "LF";
constexpr std::string_view Joined = "JO";
}  // namespace InfoMessageTypes

void ChangeRole(const ClubChatMessage& news, int steps) {
  if (auto& club = The<ClubManager>().clubData) {
    for (auto& member : club->memberData) {
      if (!member || member->gameCode != news.gameCode) continue;
      int role = static_cast<int>(member->Designation) + steps;
      member->Designation = static_cast<wire::ClubMemDesignation>(std::clamp(role, 0, 2));
    }
  }
  Raise("send-club-status-update");
}

bool RemoveMember(const ClubChatMessage& news) {
  auto& clubs = The<ClubManager>();
  if (!clubs.clubData) return false;
  clubs.RemoveMember(news.gameCode);
  Raise("send-club-status-update");
  Raise("remove-request", std::string(news.gameCode));
  return true;
}

// False when the line is not to be shown.
bool Apply(const ClubChatMessage& news) {
  auto tells = [&](std::string_view mark) { return news.Text.find(mark) != news.Text.npos; };
  if (tells(InfoMessageTypes::Promoted)) {
    ChangeRole(news, -1);
  } else if (tells(InfoMessageTypes::Demoted)) {
    ChangeRole(news, 1);
  } else if (tells(InfoMessageTypes::Kicked) || tells(InfoMessageTypes::Left)) {
    return RemoveMember(news);
  } else if (tells(InfoMessageTypes::Joined) && !IsOwn(news)) {
    Network::Send("us", "MD", wire::MemberData{.userID = news.userID, .gameCode = news.gameCode});
  }
  return true;
}

// --- Messages ---

void OnFriendLine(const wire::LobbyChatMessage& line) {
  UserData& player = CurrentUser();
  if (std::ranges::find(player.lobbyChatMutedUsers, line.fbID) != player.lobbyChatMutedUsers.end())
    return;
  FriendChats().AddLobbychat(line);
  The<FriendsManager>().WriteLobbyChats();
  Raise("lobby-chat-add-chat-message", std::string(line.fbID));
}

void OnKeptLines(wire::List<wire::Box<wire::LobbyChatMessage>> lines) {
  The<FriendsManager>().keptLines.End();
  FriendChats().AddAndSortLobbyChats(lines);
  if (!FriendChats().IsReady()) return;
  // Whoever got none confirms none: the server would forget those that are still on their way.
  auto& friends = The<FriendsManager>();
  lines.empty() ? friends.WriteLobbyChats() : friends.ConfirmLobbyChats();
  Raise("lobby-chat-add-chat-message");
}

void OnPage(const wire::FetchChatsAck& page) { The<ChatManager>().OnPage(page); }
void OnLine(const ClubChatMessage& line) { The<ChatManager>().OnLine(line); }

constexpr AnswerHandler kMessages[] = {
    {"FLA", Decoded<OnPage>},
    {"PMA", Decoded<OnLine>},
    {"SLC", Decoded<OnFriendLine>},
    {"FLCA", Decoded<OnKeptLines>},
};

const Routers chatRouter = {{"ch", [](const wire::YRMessage& message, std::string_view data) {
                               The<ChatManager>().OnMessage(message.PayloadURI, data);
                             }}};

// Whoever plays follows the table's chat only.
const Hearer leaveClubChat(gameBegins, [] {
  const UserData* player = The<UserManager>().GetUser();
  if (!player || !player->clubData) return;
  The<ChatManager>().UnSubscribeUser(wire::ChatType::CLUB, player->clubData->clubCode);
});

// Each table's lines are counted anew.
const Hearer readTableChat(tableChatOpened, [](const std::string& channelCode) {
  auto& chats = The<ChatManager>();
  chats.Reload();
  chats.FetchChatMessages(wire::ChatType::GAME, channelCode);
});

}  // namespace

void ChatManager::OnCreated() {
  Singleton::OnCreated();
  Network::RouterJoinAckHandler.Add(this, &ChatManager::RouterJoinAckHandler);
}

void ChatManager::OnMessage(std::string_view code, std::string_view data) {
  for (const AnswerHandler& message : kMessages) {
    if (message.code != code) continue;
    World::Current()->Guard("chat " + std::string(code), [&] { message.handle(data); });
  }
}

// --- Earlier lines ---

bool ChatManager::FetchChatMessages(wire::ChatType chatType, const std::string& channelCode) {
  const UserData* player = The<UserManager>().GetUser();
  if (noNewMessages || requestSend || !player) return false;
  requestSend = true;
  if (channelCode.empty()) return false;
  int offset = chatType == wire::ChatType::CLUB ? chatMesasgesCount : 0;
  if (chatType == wire::ChatType::CLUB && Network::IsConnected()) {
    // The newest page that is on its way has all that was said until it comes.
    if (offset == 0 && clubPage_ && newestOf_ == channelCode) return true;
    newestOf_ = offset == 0 ? channelCode : "";
    pageOffset_ = offset;
    clubPage_.Begin();
  }
  Network::Send("ch", "FL",
                wire::FetchChats{.channelCode = channelCode,
                                 .gameCode = player->gameCode,
                                 .offset = offset,
                                 .type = chatType});
  return true;
}

// Whether the line is of a kind that can be shown.
bool ChatManager::Keep(ClubChatMessage& line) {
  bool isOffer = line.type == ChatMessageType::ClubOffer;
  if (IsOpenItem(line.type) || isOffer) {
    SetExpiryTime(line);
    if (line.type == ChatMessageType::GameInvite) line.gameCode = line.roomID;
    return true;
  }
  if (!IsCounted(line.type)) return false;
  ++chatMesasgesCount;
  // Members may have another name by now.
  auto name = gameCodeNameMap.find(line.gameCode);
  if (name != gameCodeNameMap.end()) line.name = name->second;
  return true;
}

void ChatManager::OnPage(const wire::FetchChatsAck& page) {
  bool hasAllSaid = false;
  if (page.type == wire::ChatType::CLUB) {
    clubPage_.End();
    if (clubPage_) return;  // the feed has begun anew since
    // It was asked for after the player's last line. Whoever wrote that before the feed came gets
    // no other word of it.
    hasAllSaid = !newestOf_.empty();
    if (hasAllSaid) pendingMessage = false;
    if (pageOffset_ == 0) known_ = page.list;
  }
  requestSend = false;
  if (page.error == kNoMoreLines) noNewMessages = true;
  // Each line that has come since it was asked for moves one into it that is held already.
  int held = page.type == wire::ChatType::CLUB ? chatMesasgesCount - pageOffset_ : 0;
  auto kept = wire::List<ClubChatMessage>::Empty();
  for (const auto& sent : page.list) {
    if (!sent || (IsCounted(sent->type) && held-- > 0)) continue;
    ClubChatMessage line = *sent;
    if (Keep(line)) kept.push_back(std::move(line));
  }
  EventSendChatMessageListData data;
  data.list = &kept;
  data.type = page.type;
  Raise("send-chatdata-list", data);
  Sequence = 0;
  if (hasAllSaid) PostAgain();
}

// A connection that has gone dead swallows lines until the game notices. What the newest page lacks
// goes out once more, unless it is old by now. What the server has heard and not taken does not.
void ChatManager::PostAgain() {
  constexpr int64_t kStillNew = 120;
  if (!unsure_) return;
  Unsure last = *std::exchange(unsure_, {});
  const UserData* player = The<UserManager>().GetUser();
  bool isInClub = player && player->clubData && player->clubData->clubCode == last.channelCode;
  if (!last.answer.IsLost() || !isInClub || !IsOwn(last.line)) return;
  if (TimesSaid(last.line, known_) > last.timesBefore) return;
  if (YRTime::UnixTimeNow() > last.time + kStillNew) return;
  if (!PostChatMessage(last.line, wire::ChatType::CLUB, last.channelCode)) return;
  unsure_->time = last.time;  // a server may hang up on this line each time
}

// --- New lines ---

bool ChatManager::PostChatMessage(const ClubChatMessage& message, wire::ChatType chatType,
                                  const std::string& channelCode) {
  // After a break the newest page tells first whether the last line has arrived.
  if (pendingMessage || (unsure_ && clubPage_)) return false;
  Network::Send(IsRequest(message.type) ? "us" : "ch", "PM",
                wire::PostChat{.channelCode = channelCode, .data = message, .type = chatType});
  Show(message);
  if (chatType != wire::ChatType::GAME) {
    pendingMessage = true;
    newestOf_.clear();  // a page that is on its way doesn't have this line
    unsure_ = {message, channelCode, YRTime::UnixTimeNow(), TimesSaid(message, known_)};
    unsure_->answer.Begin();
  }
  return true;
}

void ChatManager::OnLine(ClubChatMessage line) {
  // The newest page, if it is on its way, has this line as well.
  bool isInPage = line.chatType == wire::ChatType::CLUB && clubPage_ && chatMesasgesCount == 0;
  if (isInPage || line.Sequence != Sequence + 1) return Resynchronise(line.chatType);
  Sequence = line.Sequence;
  bool isOwn = IsOwn(line);
  if (!IsOpenItem(line.type)) {
    ++chatMesasgesCount;
  } else if (isOwn && line.donors.empty()) {
    The<UserManager>().ResetRequestExpiryTime();
  }

  if (line.type == ChatMessageType::Info) {
    if (!Apply(line)) return;
  } else if (isOwn && line.type != ChatMessageType::ClubOffer && line.count == 0) {
    // It was shown when it was written.
    pendingMessage = false;
    unsure_.reset();
    known_.insert(known_.begin(), line);
    return Raise("chat-spinner", 1);
  }
  if (line.type == ChatMessageType::GameInvite) line.gameCode = line.roomID;
  Raise("send-self-clubmember-list");
  SetExpiryTime(line);
  Show(line);
  Raise("new-message-notif", 1);
}

// --- Channels ---

void ChatManager::UnSubscribeUser(wire::ChatType, const std::string& channelCode) {
  Reload();
  newestOf_.clear();
  if (!channelCode.empty()) {
    Network::Send("ch", "UU", wire::SubscribeUser{.channelCode = channelCode});
  }
}

void ChatManager::RouterJoinAckHandler() {
  isDirty = true;
  pendingMessage = false;
  Raise("reconnect");
  auto& users = The<UserManager>();
  if (users.checkPendingReward) Network::Send("us", "PR", wire::Text());
  const UserData* player = users.GetUser();
  if (player && player->clubData) The<FriendsManager>().Announce(player->clubData->clubCode);
}

// The feed reads itself anew when it hears of it; the table has nobody else who would.
void ChatManager::Resynchronise(wire::ChatType chatType) {
  RouterJoinAckHandler();
  const auto& table = The<GameManager>().gameData;
  if (chatType != wire::ChatType::GAME || !table) return;
  Reload();
  FetchChatMessages(chatType, table->channelCode);
}

void ChatManager::Reconnect() {
  if (!The<ClubManager>().clubData) return;
  Reload();
  isDirty = false;
  const UserData* player = The<UserManager>().GetUser();
  if (player && player->clubData) {
    FetchChatMessages(wire::ChatType::CLUB, player->clubData->clubCode);
  }
  Network::Send("us", "UCD", wire::Text());
}

void ChatManager::MakeMap(const wire::List<wire::Box<wire::MemberData>>& members) {
  for (const auto& member : members) {
    if (member) gameCodeNameMap[member->gameCode] = member->name;
  }
}

void ChatManager::SetExpiryTime(ClubChatMessage& line) {
  int64_t value = 0;
  const char* end = line.expiry.data() + line.expiry.size();
  auto [stop, error] = std::from_chars(line.expiry.data(), end, value);
  if (error != std::errc() || stop != end || value > kLongestTimeLeft) return;
  line.expiry = std::to_string(YRTime::UnixTimeNow() + value);
}

void ChatManager::Reload() {
  chatMesasgesCount = 0;
  Sequence = 0;
  noNewMessages = false;
  requestSend = false;
}

}  // namespace game
