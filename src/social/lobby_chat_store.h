#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ref.h"
#include "social/friends/id_map.h"
#include "wire/social/lobby_chat.h"

namespace game {

using namespace engine;

// The one-to-one chats with friends and game buddies: every held line, one conversation for each
// friend, and what is unread. Every login makes a new store (see FriendChats).
//
// It takes lines once the friends are known (LobbyChatOperations) and the lines of the phone's own
// file are back (AddStoredChats). What arrives before waits until then. While IsReady is false,
// write no file and don't tell the server that its lines have arrived.
class LobbyChatStore : public Target {
 public:
  static constexpr int CHAT_MESSAGE_CAP_PER_USER = 100;
  static constexpr int CHAT_MESSAGE_AUTO_EXPIRE = 168;    // hours
  using Senders = wire::OrderedMap<wire::Text, int32_t>;  // number of new lines by friend

  explicit LobbyChatStore(std::string ownFbid) : ownFbid_(std::move(ownFbid)) {}

  // Newest first. Null until LobbyChatOperations has run.
  wire::List<wire::LobbyChatMessage> lobbyChats;
  // One conversation by friend id, each newest first.
  IdMap<std::vector<wire::LobbyChatMessage>> sortedLobbyChats;
  // Unread lines by friend id.
  wire::OrderedMap<wire::Text, int32_t> lobbyChatMessageCount;

  // Starts the store anew, and has the phone's own file read. Called when the friends are known.
  void LobbyChatOperations();
  bool HasStarted() const { return !lobbyChats.IsNull(); }
  // The lines of that file, newest first; none without one. Old ones are left out once read.
  void AddStoredChats(const wire::List<wire::LobbyChatMessage>& chats);
  bool IsReady() const { return ready_; }

  void GetUnreadMessageCount();
  void FetchLobbyChats();
  // Merges lines that the server had kept.
  void AddAndSortLobbyChats(const wire::List<wire::Box<wire::LobbyChatMessage>>& chats);
  // Adds one live line, or one that the player has just written.
  void AddLobbychat(wire::LobbyChatMessage message);
  void AddNewMessageCount(const std::string& friendId);
  void SaveNewMessageCount();
  // Unread lines of a friend, or of all.
  int GetLobbyMessageCount(std::string_view friendId, bool needTotalCount) const;
  // Newest first; empty without one.
  const std::vector<wire::LobbyChatMessage>& Conversation(std::string_view friendId) const;
  void LobbyMessageRead(const std::string& friendId);
  void ClearConversation(const std::string& friendId);
  void ShowLobbyMessageToast(const Senders& senders, const wire::LobbyChatMessage& latest,
                             bool brandNew, bool isBeforePopups);

 private:
  using Lines = std::vector<wire::LobbyChatMessage>;

  void Merge(const Lines& fetched);
  void Add(wire::LobbyChatMessage line);
  bool IsTooOld(const wire::LobbyChatMessage& line) const;
  void SortConversations();
  void CutConversations();
  void CorrectCounts();
  void AnnounceFetched(const Senders& senders);
  void QueueToast(const Senders& senders, bool brandNew, bool fetched);

  const std::string ownFbid_;
  bool ready_ = false;
  // Too old to be shown. The server may still keep them, since they came live.
  Lines expired_;
  // What came too early. Their times are set.
  std::vector<Lines> earlyFetched_;
  Lines earlyLive_;
};

// Those of the player who is logged in. Without one the step that asks ends, as with CurrentUser.
LobbyChatStore& FriendChats();

}  // namespace game
