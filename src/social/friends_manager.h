#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/worker.h"
#include "foundation/awaited.h"
#include "foundation/local_cipher.h"
#include "foundation/singleton.h"
#include "social/chat/lobby_chat_file.h"
#include "social/chat/sent_lines.h"
#include "social/friends/id_map.h"
#include "wire/social/presence.h"
#include "wire/table/game_enums.h"

namespace game {

using namespace engine;

class LobbyChatStore;
class UserData;

// A friend or a game buddy.
struct FriendScrollData {
  std::string name;
  std::string avatarId;
  std::string fbid;
  std::string userId;  // empty for friends of the social network
  bool online = false;
  wire::GameMode gameMode = wire::GameMode::None;  // of the game that they are in
  wire::MatchType matchType = wire::MatchType::None;
  int level = 0;
  std::string clubName;
  std::string clubCode;
  int clubBadgeId = 0;
  wire::ClubMemDesignation designation = wire::ClubMemDesignation::LEADER;
};

// A friend as the social network tells it.
struct SocialFriend {
  wire::Text id;
  wire::Text firstName;

  template <class T>
  static constexpr auto wire = wire::Fields(wire::Field<&T::id>("id"),
                                            wire::Field<&T::firstName>("first_name"));
};

// The player's friends of the social network, and the buddies made at tables. Friends come from the
// phone's own file and, without one, from the network, whose answer is kept for the next login.
class FriendsManager : public Singleton<FriendsManager> {
 public:
  using Friends = IdMap<FriendScrollData>;  // by social-network id
  using ClubStatuses = wire::OrderedMap<wire::Text, wire::Box<wire::ClubStatus>>;  // the same
  using SocialFriends = wire::List<wire::Box<SocialFriend>>;

  Friends fbFriends;
  Friends gameBuddies;
  ClubStatuses friendClubStatus;
  int friendsActive = 0;  // friends and buddies online now
  bool friendsLoaded = false;
  // Made since the server was last asked who is online.
  wire::List<wire::Text> newlyAddedGameBuddies;

  void OnCreated() override;

  // --- Who they are ---
  // After each login of a player who has a social-network id. Raises "fb-friends-fetched".
  void LoadFriends();
  // Whether there is nothing to wait for any more.
  bool IsLoaded() const { return friendsLoaded || wasFetched_; }
  // Texts "user id:name:avatar id" by social-network id.
  void SetGameBuddy(const wire::OrderedMap<wire::Text, wire::Text>& buddies);
  void AddGameBuddy(const std::string& fbid, const std::string& userId, const std::string& avatarId,
                    const std::string& name);
  void RemoveGameBuddy(const std::string& fbid);
  bool IsFbFriend(std::string_view fbid) const;
  bool IsGameBuddy(std::string_view fbid) const;
  // The friend, or else the buddy, of this id; none for strangers.
  const FriendScrollData* Find(std::string_view fbid) const;
  // Who gives gifts and gets them. Without a social network, the buddies are all that there is.
  const Friends& GiftFriends() const { return fbFriends.empty() ? gameBuddies : fbFriends; }
  // Who has sent something: a friend, or one of the game's own characters.
  FriendScrollData GetFriendData(const std::string& snuid) const;

  // --- Their chats ---
  LobbyChatStore& Chats();

  // --- Who is online ---
  // Asks half a second later; a player without friends and club has nobody to ask for.
  void FetchStatus();
  // Shows the player to the members of the club, or without a code to friends alone. Whoever hides
  // stays hidden.
  void Announce(const wire::Text& clubCode) const;
  // Tells the server whether the player hides.
  void TellHiding() const;
  // Friends who have just come online idle are offered as opponents.
  void StatusUpdate(const wire::StatusUpdate& update);
  int ResetActiveFriendCount() { return friendsActive = 0; }

  // --- Their clubs ---
  // The server's answer, which stays good for a day.
  void ClubStatusUpdate(const ClubStatuses& statuses);
  void UpdateFriendsClubStatusAndWrite(const std::string& fbid, const std::string& clubName,
                                       int badgeID, int designation, int level);

  // --- The lobby chats, and their file ---
  SentLines sentLines{*this};
  AwaitedLast keptLines;  // what the server has kept
  // Fills the player's store, then asks the server for what it has kept.
  void ReadLobbyChats();
  void WriteLobbyChats();
  // The same, and tells the server once the file is safe that it need not keep the lines.
  void ConfirmLobbyChats();

  void Reload();

 private:
  void RouterJoinAckHandler();
  void MoveOldFile();
  void TakeFriends(const SocialFriends& friends);
  void HandleFriendsGraphResult(const std::string& answer);
  void RefreshFriends();
  void EndLoading();
  void SendStatusQuery(const wire::Text& clubCode);
  // Takes the clubs from the phone's own file, or asks the server when that is too old.
  void RefreshClubStatuses();
  void UpdateFriendsClubStatus(const ClubStatuses& statuses);
  void WriteClubStatuses(const ClubStatuses& statuses);

  std::shared_ptr<LobbyChatStore> chats_;
  Ref<UserData> chatsOf_;
  std::shared_ptr<const LocalCipher> cipher_;
  std::unique_ptr<LobbyChatFile> chatFile_;
  int confirmation_ = 0;     // the last one stands for all before it
  bool wasFetched_ = false;  // "fb-friends-fetched" was raised
  int login_ = 0;            // answers for an earlier one are dropped
  Worker files_;
};

}  // namespace game
