/*
 * Keeps two maps of people, the social network's friends and the buddies that the server lists,
 * and answers questions about both by social-network id. A login reads the encrypted file on the
 * worker, then asks the network and rewrites the file from its answer, while EndLoading announces
 * the outcome and starts the chats. Chat lines go through a file of their own into a store that
 * belongs to the current player. Answers come late, so the callbacks compare login_, confirmation_
 * or the store before they change anything.
 */
#include "social/friends_manager.h"

#include <algorithm>
#include <cstdio>
#include <sstream>

#include "account/user_manager.h"
#include "engine/files.h"
#include "engine/phone.h"
#include "engine/phone/social_network.h"
#include "engine/resources.h"
#include "foundation/event_manager.h"
#include "foundation/prefs.h"
#include "foundation/singleton_steps.h"
#include "foundation/yr_player_prefs.h"
#include "net/network.h"
#include "social/lobby_chat_store.h"
#include "wire/formatter.h"
#include "wire/json.h"

namespace game {

template class Singleton<FriendsManager>;

namespace {

// The social network's answer with the friends.
struct FriendsAnswer {
  FriendsManager::SocialFriends data;

  template <class T>
  static constexpr auto wire = wire::Fields(wire::Field<&T::data>("data"));
};

// One request for at most 2000 friends, with no further page asked for. The two fields are those
// that SocialFriend reads.
constexpr const char* kFriendsQuery = "/me/friends?fields=id,first_name&limit=2000";

std::string Folder() { return files::DataFolder() + "/download/config/"; }

// None for an id that is no name of a file.
std::string FileOf(const std::string& fbid) {
  return resources::IsSafeName(fbid) ? Folder() + fbid + "_friend_config" : "";
}

// The game's own characters, who send gifts to new players.
struct Character {
  const char* id;
  const char* name;
  const char* avatar;
};
// The first one is also the fallback of GetFriendData for an id that nobody here has.
constexpr Character kCharacters[] = {{"0001", "Pip", "avatar_20"},
                                     {"0002", "Rosa", "avatar_6"},
                                     {"0003", "Karim", "avatar_4"},
                                     {"0004", "Sofia", "avatar_11"},
                                     {"0005", "Frog Prince", "avatar_22"}};

}  // namespace
}  // namespace game

template struct wire::Formatters<wire::Records<game::SocialFriend, game::FriendsAnswer>>;

namespace game {

void FriendsManager::OnCreated() {
  Singleton::OnCreated();
  cipher_ = std::make_shared<const LocalCipher>("friends");
  // Needs the cipher made just before. It shares the worker with the friends' file as well.
  chatFile_ = std::make_unique<LobbyChatFile>(files_, cipher_);
  Network::RouterJoinAckHandler.Add(this, &FriendsManager::RouterJoinAckHandler);
  MoveOldFile();
}

// There was one file for everybody once.
void FriendsManager::MoveOldFile() {
  std::string file = FileOf(YRPlayerPrefs::GetString(Prefs::Fbid));
  if (file.empty()) return;
  files_.Run([file, old = Folder() + "_friend_config"] {
    // Renamed only when the player has no readable file yet, so that the old list cannot replace a
    // newer one. A failed rename, as when there is no old file, changes nothing.
    if (!files::Read(file)) std::rename(old.c_str(), file.c_str());
  });
}

// --- Friends ---

void FriendsManager::LoadFriends() {
  // The number raised here marks this login. If login_ was 3, the callback holds 4, and a second
  // login or Reload() makes it 5, so the late answer is dropped.
  auto take = [this, login = ++login_](const SocialFriends& stored) {
    if (login != login_ || !The<UserManager>().GetUser()) return;
    if (!stored.IsNull()) TakeFriends(stored);
    RefreshFriends();
  };
  Answer<SocialFriends> read{*this, take};
  // The path is worked out now, not in the job, so that a change of player meanwhile cannot lead
  // it to somebody else's file.
  files_.Run([read, cipher = cipher_, file = FileOf(CurrentUser().fbid)] {
    auto sealed = file.empty() ? std::nullopt : files::Read(file);
    auto text = sealed ? cipher->Decrypt(*sealed) : std::nullopt;
    FriendsAnswer stored;
    // The file holds the bare list, so it is wrapped to fit the network's form: [...] becomes
    // {"data":[...]}. A missing file, a failed decryption, an empty text and bad JSON all end in a
    // default list.
    bool isRead = text && !text->empty() && wire::FromJson("{\"data\":" + *text + "}", stored);
    read(isRead ? stored.data : SocialFriends());
  });
}

void FriendsManager::TakeFriends(const SocialFriends& friends) {
  for (const auto& each : friends) {
    // Entries are added or updated, never removed, and one that is null or has no id is passed
    // over.
    if (!each || each->id.empty()) continue;
    FriendScrollData& person = fbFriends[each->id];
    person.name = each->firstName;
    person.avatarId = person.fbid = each->id;
  }
  // An empty list counts as loaded too.
  friendsLoaded = true;
  EndLoading();
}

void FriendsManager::RefreshFriends() {
  // Without the network's answer, loading must end here for a player who had no file. Once the
  // chats have started that is skipped, or the event would be raised again.
  if (The<UserManager>().ShouldBypassFbAuth()) {
    if (!FriendChats().HasStarted()) EndLoading();
    return;
  }
  // Uses the number without raising it, as this request is part of the login that LoadFriends
  // began.
  auto answered = [this, login = login_](const SocialResult& result) {
    if (login != login_ || result.cancelled || !result.error.empty()) return;
    HandleFriendsGraphResult(result.raw);
  };
  ThePhone().social->Get(kFriendsQuery, {*this, answered});
}

// Friends that came from the file stay until the next login.
void FriendsManager::HandleFriendsGraphResult(const std::string& answer) {
  FriendsAnswer friends;
  if (!wire::FromJson(answer, friends) || friends.data.IsNull()) return;
  // When the file has already given friends and the chats have started, the answer is only written
  // down for next time.
  if (!friendsLoaded || !FriendChats().HasStarted()) TakeFriends(friends.data);
  std::string file = FileOf(CurrentUser().fbid);
  // An empty answer does not overwrite the stored list.
  if (friends.data.empty() || file.empty()) return;
  files_.Run([file, cipher = cipher_, data = friends.data] {
    wire::JsonWriter out;
    wire::Formatter<wire::Naming::Keys>::Write(out, data);
    if (auto sealed = cipher->Encrypt(out.Take())) files::Write(file, *sealed);
  });
}

void FriendsManager::EndLoading() {
  FetchStatus();
  // Set before the event, so that its listeners find IsLoaded() true even when no friends came.
  wasFetched_ = true;
  Raise("fb-friends-fetched");
  FriendChats().LobbyChatOperations();
}

// --- Buddies ---

void FriendsManager::SetGameBuddy(const wire::OrderedMap<wire::Text, wire::Text>& buddies) {
  for (const auto& [fbid, text] : buddies) {
    std::istringstream parts(text);
    std::string userId, name, avatarId;
    // "42:Ann:avatar_3" gives the user id 42, the name Ann and the avatar avatar_3. Parts that are
    // missing stay empty.
    for (std::string* part : {&userId, &name, &avatarId}) std::getline(parts, *part, ':');
    AddGameBuddy(fbid, userId, avatarId, name);
  }
  // A null map tells nothing about who is gone, so nobody is removed. An empty one removes every
  // buddy who is not newly added. The loop below walks a copy, because RemoveGameBuddy erases from
  // the map itself.
  if (buddies.IsNull()) return;
  // Whoever is missing has ended the friendship, or the server has yet to hear of it.
  for (const auto& [fbid, buddy] : Friends(gameBuddies)) {
    // Being new spares a buddy once: the id is struck off here, and if the next answer lacks it
    // too, the buddy goes.
    bool isNew = std::erase(newlyAddedGameBuddies, fbid) > 0;
    if (!isNew && !buddies.contains(fbid)) RemoveGameBuddy(fbid);
  }
}

// Takes the avatar id before the name, the other way round from the texts that SetGameBuddy
// splits. All four are strings, so a mix-up would compile.
void FriendsManager::AddGameBuddy(const std::string& fbid, const std::string& userId,
                                  const std::string& avatarId, const std::string& name) {
  if (fbid.empty()) return;
  // The clubs that were fetched today are without a new buddy's.
  if (IsLoaded() && !gameBuddies.contains(fbid)) YRPlayerPrefs::DeleteKey(Prefs::ClubStatusCheck);
  // What is known besides stays, so that nobody comes online anew.
  FriendScrollData& buddy = gameBuddies[fbid];
  buddy.name = name;
  buddy.avatarId = avatarId;
  buddy.fbid = fbid;
  buddy.userId = userId;
}

void FriendsManager::RemoveGameBuddy(const std::string& fbid) {
  if (fbid.empty()) return;
  // Comes before the lookup, so it also happens for an id that is not among the buddies.
  FriendChats().LobbyMessageRead(fbid);
  const FriendScrollData* buddy = gameBuddies.Get(fbid);
  if (!buddy) return;
  // Read before the erasing, after which the pointer leads nowhere. Only buddies who were online
  // are in friendsActive, so the others leave the count alone.
  bool wasOnline = buddy->online;
  gameBuddies.erase(fbid);
  if (!wasOnline) return;
  --friendsActive;
  Raise("status-count-update");
}

// --- Questions ---

bool FriendsManager::IsFbFriend(std::string_view fbid) const {
  return !fbid.empty() && fbFriends.contains(fbid);
}

bool FriendsManager::IsGameBuddy(std::string_view fbid) const {
  return !fbid.empty() && gameBuddies.contains(fbid);
}

// Somebody who is in both maps is answered as a friend. The pointer leads into a map, so do not
// keep it while entries may be erased.
const FriendScrollData* FriendsManager::Find(std::string_view fbid) const {
  const FriendScrollData* person = fbFriends.Get(fbid);
  return person ? person : gameBuddies.Get(fbid);
}

// A friend without a name is treated like a stranger. "0003" gives Karim, and an unknown id gives
// Pip. These answers have an empty fbid.
FriendScrollData FriendsManager::GetFriendData(const std::string& snuid) const {
  const FriendScrollData* person = Find(snuid);
  if (person && !person->name.empty()) return *person;
  const Character* sender = kCharacters;
  for (const Character& each : kCharacters) {
    if (snuid == each.id) sender = &each;
  }
  return {.name = sender->name, .avatarId = sender->avatar};
}

// --- The lobby chats ---

LobbyChatStore& FriendsManager::Chats() {
  UserData& player = CurrentUser();
  // Compares the object, not the id, so the same player fetched anew gets a new store. Callbacks
  // that hold the former one notice by comparing it with FriendChats().
  if (chatsOf_ != &player) {
    chats_ = std::make_shared<LobbyChatStore>(player.fbid);
    chatsOf_ = player;
  }
  return *chats_;
}

LobbyChatStore& FriendChats() { return The<FriendsManager>().Chats(); }

void FriendsManager::ReadLobbyChats() {
  auto take = [this,
               store = Ref<LobbyChatStore>(&FriendChats())](const LobbyChatFile::Lines& lines) {
    // Those of a player who was fetched anew meanwhile are read anew.
    if (!store || store.get() != &FriendChats()) return;
    store->AddStoredChats(lines);
    store->FetchLobbyChats();
  };
  chatFile_->Read(CurrentUser().fbid, {*this, take});
}

void FriendsManager::WriteLobbyChats() {
  const UserData* player = The<UserManager>().GetUser();
  if (player && FriendChats().IsReady()) chatFile_->Write(player->fbid, FriendChats().lobbyChats);
}

void FriendsManager::ConfirmLobbyChats() {
  WriteLobbyChats();
  // On the next connection, once the player was fetched anew, while lines are fetched once more, or
  // when it is sent twice, it would stand for some that are yet to come.
  Awaited connection;
  connection.Begin();
  // Two calls in a row get the numbers 1 and 2. When the first one's callback runs, confirmation_
  // is already 2, so only the second can tell the server.
  auto confirm = [this, connection, number = ++confirmation_,
                  store = Ref<LobbyChatStore>(&FriendChats())](bool isSafe) {
    if (!isSafe || !connection || number != confirmation_ || keptLines) return;
    const UserData* player = The<UserManager>().GetUser();
    if (!player || store.get() != &FriendChats()) return;
    Network::Send("ch", "LCD", wire::LobbyChatInfo{.fbID = player->fbid});
  };
  // Asked for after WriteLobbyChats above, so that the answer covers those lines. If writing
  // failed, nothing is sent.
  chatFile_->AfterWriting({*this, confirm});
}

// --- Logins ---

void FriendsManager::Reload() {
  // Turns away the answers still under way, which would otherwise put the former player's friends
  // into the emptied maps.
  ++login_;
  friendsLoaded = wasFetched_ = false;
  fbFriends.clear();
  gameBuddies.clear();
  newlyAddedGameBuddies.clear();
  friendsActive = 0;
  // The next player has other friends, in other clubs.
  YRPlayerPrefs::DeleteKey(Prefs::ClubStatusCheck);
}

}  // namespace game
