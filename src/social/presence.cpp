/*
 * Asks the server about friends, buddies and the club, and works the answer into the lists of
 * FriendsManager. Once the router has let the player in, FetchStatus waits a moment and
 * SendStatusQuery sends the question. StatusUpdate takes the answer: it marks each person, counts
 * those online and collects a toast for each newcomer who is free to play. AnswerNotification and
 * then QueueBest pick from these toasts. Announce and TellHiding go the other way and tell the
 * server about the player.
 */
#include <charconv>
#include <optional>

#include "account/user_manager.h"
#include "foundation/event_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/hybrid_encryptor.h"
#include "net/modals.h"
#include "net/network.h"
#include "services/mobile_services_manager.h"
#include "social/friends_manager.h"
#include "social/lobby_chat_store.h"
#include "social/moments.h"
#include "social/toast_manager.h"
#include "table/game_manager.h"
#include "wire/account/configuration.h"
#include "wire/json.h"

// Who of the friends and buddies is online, and the offers to play with those who have just come.
namespace game {
namespace {

constexpr float kQueryDelay = 0.5f;
constexpr float kChatsDelay = 2;

// --- The question ---

std::string JoinIds(const FriendsManager::Friends& friends) {
  // The ids 12 and 34 become "12|34"; no friends give an empty text.
  std::string ids;
  for (const auto& [fbid, person] : friends) ids += (ids.empty() ? "" : "|") + fbid;
  return ids;
}

// The query holds the social login. False when it can't be hidden as the server wants it.
bool Hide(wire::StatusGetMessage& message, const UserManager& users) {
  // Without hybrid encryption the message stays as it is, and true lets it go out.
  if (!users.CanUseHybridEncryption()) return true;
  // From here on a failure drops the query; its payload isn't sent unencrypted instead.
  if (!users.encryptor) return false;
  std::string key, payload;
  try {
    users.encryptor->Encrypt(wire::ToJson(*message.Payload), key, payload);
  } catch (const std::exception&) {
    return false;
  }
  // The payload is cleared only now that its encrypted form exists, and it must be cleared, or the
  // login would travel beside it.
  message.EncryptedSessionKey = key;
  message.EncryptedPayload = payload;
  message.Payload = nullptr;
  return true;
}

// --- The answer ---

struct Status {
  bool online = false;
  wire::GameMode gameMode{};
  wire::MatchType matchType{};
};

// The whole text has to be one number that fits an int: "12" gives 12, while "", "12a" and
// "99999999999" give nothing.
std::optional<int> Number(std::string_view text) {
  int number = 0;
  const char* end = text.data() + text.size();
  auto [stop, error] = std::from_chars(text.data(), end, number);
  if (error != std::errc() || stop != end) return {};
  return number;
}

// "1:2:0" is online, in game mode 2, in a match of type 0.
std::optional<Status> ReadStatus(std::string_view text) {
  // In "1:2:0" the colons are at 1 and 3, which cuts out "2" and "0". With fewer than two colons
  // match is npos and nothing is read. A third colon ends up in the last piece, which Number then
  // refuses.
  size_t mode = text.find(':');
  size_t match = mode == text.npos ? mode : text.find(':', mode + 1);
  if (match == text.npos) return {};
  auto gameMode = Number(text.substr(mode + 1, match - mode - 1));
  auto matchType = Number(text.substr(match + 1));
  if (!gameMode || !matchType) return {};
  // Whatever stands before the first colon means online, unless it is exactly "0".
  return Status{text.substr(0, mode) != "0", wire::GameMode(*gameMode),
                wire::MatchType(*matchType)};
}

// --- Offers to play ---

using Toasts = IdMap<GameToastParams>;  // by social-network id

// The action is pressed long after this call has ended, so it holds its own copies of the id and
// the data. The network is checked at the press, not when the toast is made.
ButtonAction Challenge(const std::string& fbid, const RequestData& extra = {}) {
  return [=](Button*) {
    if (!modals::CanShowNetworkError(true)) friendChallenged(fbid, extra);
  };
}

GameToastParams OfferToPlay(const FriendScrollData& person) {
  return {.greenBtnAction = Challenge(person.fbid),
          .redBtnName = "LATER",
          .greenBtnName = "CHALLENGE",
          .playerName = person.name,
          .message = "IS_ONLINE_CHALLENGE",
          .type = ToastType::Status,
          .uniqueId = person.fbid,
          .avatarId = person.avatarId};
}

void Queue(const GameToastParams& toast) { The<ToastManager>().AddNew(toast, false); }

// A push message about a friend has opened the application.
void AnswerNotification(MobileServicesManager& services, Toasts& toasts) {
  // These names, and the three values below, refer into openedNotification itself, so it must stay
  // untouched until the log has been sent.
  const auto& [kind, values] = services.openedNotification;
  bool isOnline = kind == "online-status-notif";
  if ((!isOnline && kind != "user-joined-notif") || values.size() != 3) return;
  const std::string &fbid = values[0], &score = values[1], &rank = values[2];
  // There is a toast only if this friend has come online with the present update and may be
  // offered a game. The log goes out in either case.
  if (GameToastParams* toast = toasts.Get(fbid)) {
    // Changed in place, so the toast keeps this challenge, with score and rank, for whoever reads
    // toasts afterwards.
    toast->greenBtnAction = Challenge(fbid, {{"SNG", {score, rank}}});
    Queue(*toast);
  }
  Network::Send("us", "SGL",
                wire::SynergyNotificationLog{
                    .type = isOnline ? 1 : 2, .fbID = fbid, .score = score, .rank = rank});
  // Forgotten once answered, or the next status update would answer the same push message again.
  services.openedNotification = {};
  services.appOpenedThroughNotification = false;
}

// Frequent fellow players only, when the server knows them; else the first few.
void QueueBest(const Toasts& toasts, const UserData* player) {
  auto best = player ? player->GetTopRankSynergyList() : wire::OrderedMap<wire::Text, int32_t>();
  for (const auto& [fbid, score] : best) {
    if (const GameToastParams* toast = toasts.Get(fbid)) Queue(*toast);
  }
  // A list that is there but names none of the newcomers queues nothing; only a null list lets the
  // first few through.
  if (!best.IsNull()) return;
  int left = player ? player->maximumOnlineStatusToasts : 5;
  for (const auto& [fbid, toast] : toasts) {
    // With a maximum of 2, left is 2 and 1 for the first two toasts and 0 at the third, which ends
    // the loop. A maximum of 0 queues none.
    if (left-- <= 0) return;
    Queue(toast);
  }
}

}  // namespace

// What the server keeps is fetched once the friends are there to receive it.
void FriendsManager::RouterJoinAckHandler() {
  if (The<UserManager>().GetUser()) sentLines.SendAgain();
  if (IsLoaded()) FetchStatus();
  // The user is looked up when the delay is over, since the account may have changed by then.
  After(kChatsDelay, [] {
    auto& users = The<UserManager>();
    if (users.GetUser() && users.IsFbConnected(true)) FriendChats().FetchLobbyChats();
  });
}

void FriendsManager::FetchStatus() {
  auto& users = The<UserManager>();
  if (!users.userData) return;
  const auto& membership = users.userData->clubData;
  wire::Text club = membership ? membership->clubCode : "";
  // Without friends, buddies and a club there is nobody to ask about.
  if (fbFriends.empty() && gameBuddies.empty() && club.empty()) return;
  // The club code is captured as a copy, as userData may be replaced during the delay.
  After(kQueryDelay, [this, club] { SendStatusQuery(club); });
}

void FriendsManager::SendStatusQuery(const wire::Text& clubCode) {
  auto& users = The<UserManager>();
  // Checked again after the delay: the account may be gone, or the player may have chosen to hide.
  // Those who hide don't ask about others either.
  if (!users.userData || YRPlayerPrefs::GetBool(Prefs::HideOnlineStatus)) return;
  wire::StatusGetMessage message;
  message.RouterHeader = "st";
  message.PayloadURI = "SG";
  message.Payload = wire::StatusGet{.fbToken = YRPlayerPrefs::GetString(Prefs::FbToken),
                                    .fbid = YRPlayerPrefs::GetString(Prefs::Fbid),
                                    .gameBuddy = !gameBuddies.empty(),
                                    .clubid = clubCode};
  if (users.ShouldBypassFbAuth()) message.Payload->friends = JoinIds(fbFriends);
  if (Hide(message, users)) Network::SendMessageToRouter(message);
}

void FriendsManager::Announce(const wire::Text& clubCode) const {
  if (YRPlayerPrefs::GetBool(Prefs::HideOnlineStatus)) return;
  Network::Send("st", "SS",
                wire::StatusSet{.fbid = YRPlayerPrefs::GetString(Prefs::Fbid), .clubid = clubCode});
}

// Unlike Announce, this is sent while the player hides too, because it carries the setting itself:
// status is true for hidden.
void FriendsManager::TellHiding() const {
  const auto& club = CurrentUser().clubData;
  Network::Send("st", "SS",
                wire::StatusSet{.fbid = YRPlayerPrefs::GetString(Prefs::Fbid),
                                .clubid = club ? club->clubCode : "",
                                .status = YRPlayerPrefs::GetBool(Prefs::HideOnlineStatus)});
}

void FriendsManager::StatusUpdate(const wire::StatusUpdate& update) {
  auto& services = The<MobileServicesManager>();
  const UserData* player = The<UserManager>().GetUser();
  if (player && !player->fbid.empty()) RefreshClubStatuses();

  // A tapped chat message leads to the chat, not to a game.
  bool mayOffer = services.LobbyChatNotificationOpenedFbid.empty() &&
                  The<GameManager>().gameState == wire::GameState::InActive;
  Toasts toasts;
  IdMap<wire::Text> statuses;
  for (const auto& [fbid, text] : update.list) statuses[fbid] = text;
  // Counted from zero each time, since the loop below visits everybody, also those whom the update
  // doesn't name.
  friendsActive = 0;
  for (Friends* friends : {&fbFriends, &gameBuddies}) {
    for (auto& [fbid, person] : *friends) {
      const wire::Text* text = statuses.Get(fbid);
      auto status = text ? ReadStatus(*text) : std::nullopt;
      // A refresh is complete, so whoever is missing from it is offline. In any other update a
      // missing person keeps the old state, and so does one whose text can't be read.
      if (!text && update.refresh) status = Status();
      if (status) {
        // Has to be worked out before the next line overwrites the old state. Someone who was
        // online already gets no second offer.
        bool hasCome = status->online && !person.online;
        person.online = status->online;
        person.gameMode = status->gameMode;
        // The empty status made for a missing person tells no match type, so the last known one
        // stays.
        if (text) person.matchType = status->matchType;
        if (hasCome && mayOffer && person.gameMode == wire::GameMode::None) {
          toasts[fbid] = OfferToPlay(person);
        }
      }
      friendsActive += person.online;
    }
  }
  // Goes first, so that the friend from the tapped message is queued ahead of the others.
  AnswerNotification(services, toasts);
  QueueBest(toasts, player);
  // Raised last, when the persons and friendsActive hold the new state for the listeners.
  Raise("status-count-update");
}

}  // namespace game
