/*
 * Turns waiting push messages into invite toasts or into notes for the code that opens the right
 * page. ProcessPushMessages takes them one by one; Process checks the common fields and picks the
 * way by type. Invites go through OfferGame or OfferClub, which read their fields with a
 * PushReader and pass a complete, unexpired one on to the invites namespace. The other types act
 * only if the matching state in MobileServicesManager says that the app was opened that way.
 */
#include "home/push_messages.h"

#include <charconv>
#include <map>
#include <string>

#include "account/user_manager.h"
#include "foundation/yr_time.h"
#include "home/invites.h"
#include "lobby/table_manager.h"
#include "services/mobile_services_manager.h"
#include "services/moments.h"
#include "social/toast_manager.h"
#include "wire/social/club_roles.h"
#include "wire/social/game_invite.h"

namespace game {
namespace {

// Reads what a push message carries. It is complete when nothing asked for was missing.
class PushReader {
 public:
  // Only a reference is kept, so the map must outlive the reader.
  explicit PushReader(const std::map<std::string, std::string>& data) : data_(data) {}

  bool IsComplete() const { return complete_; }
  // A missing key marks the whole message as incomplete, and later reads never undo that. An empty
  // value still counts as present.
  std::string Text(const char* key) {
    auto found = data_.find(key);
    if (found != data_.end()) return found->second;
    complete_ = false;
    return {};
  }
  // For fields that may be absent: it leaves completeness alone and treats an empty value like a
  // missing one.
  std::string TextOr(const char* key, const char* otherwise) const {
    auto found = data_.find(key);
    return found == data_.end() || found->second.empty() ? otherwise : found->second;
  }
  template <class Number>
  Number Read(const char* key) {
    std::string text = Text(key);
    Number value{};
    auto [stop, problem] = std::from_chars(text.data(), text.data() + text.size(), value);
    // The whole text must be a number that fits the type: "12" passes, while "", "12x" and, for an
    // int32_t, "3000000000" do not.
    if (problem != std::errc() || stop != text.data() + text.size()) complete_ = false;
    // After any earlier failure this gives 0 even for a good number, so check IsComplete before
    // using the values.
    return complete_ ? value : Number{};
  }
  template <class Enum>
  Enum ReadEnum(const char* key) {
    return static_cast<Enum>(Read<int32_t>(key));
  }

 private:
  const std::map<std::string, std::string>& data_;
  bool complete_ = true;
};

bool IsMember(const UserData& player, const std::string& clubCode) {
  return player.clubData && player.clubData->clubCode == clubCode;
}

bool OfferGame(PushReader& push, const UserData& player, bool fromClub) {
  wire::Invite invite{.id = push.Read<int64_t>("ID"), .expiry = push.Read<int64_t>("EX")};
  // The id and expiry are checked first, as 0 from a failed read must not be taken for a real id.
  if (!push.IsComplete() || The<ToastManager>().HasShownInvite(invite.id)) return false;
  // At the very second of its expiry an invite is already too late.
  if (YRTime::UnixTimeNow() >= invite.expiry) return false;

  invite.gameType = push.ReadEnum<wire::GameType>("GT");
  invite.gameMode = push.ReadEnum<wire::GameMode>("GM");
  invite.roomType = push.ReadEnum<wire::RoomType>("RT");
  invite.roomCost = push.Read<int32_t>("RC");
  invite.roomId = push.Text("RI");
  invite.name = push.Text("NM");
  invite.userId = push.Text("UI");
  invite.avatarId = push.Text("AV");
  std::string invited = push.Text("fbid");
  // The club code is asked for only in club games; asking always would make every plain invite
  // incomplete.
  std::string club = fromClub ? push.Text("CLC") : "";
  if (!push.IsComplete() || invite.roomId.empty() || invite.name.empty()) return false;
  // The "fbid" key must be there, but an empty value lets any player through; otherwise it must be
  // this player's.
  if (!invited.empty() && invited != player.fbid) return false;
  if (!club.empty() && !IsMember(player, club)) return false;
  return invites::OfferGame(invite, invites::Source::Push);
}

bool OfferClub(PushReader& push, const UserData& player) {
  wire::ClubInvite invite{.id = push.Read<int64_t>("ID"), .expiry = push.Read<int64_t>("EX")};
  if (!push.IsComplete() || The<ToastManager>().HasShownClubInvite(invite.id)) return false;
  if (YRTime::UnixTimeNow() >= invite.expiry) return false;

  invite.name = push.Text("NM");
  invite.senderID = push.Text("SID");
  invite.avatarId = push.Text("AV");
  invite.userId = push.Text("UI");
  invite.clubCode = push.Text("CLC");
  invite.badgeId = push.Read<int32_t>("BID");
  // All fields are read by now, so one check covers them, and only an invite addressed to this
  // player is offered.
  return push.IsComplete() && invite.userId == player.id && invites::OfferClub(invite);
}

// False when the message can't be used.
bool Process(MobileServicesManager& services, const MobileServicesManager::Payload& payload) {
  PushReader push(payload);
  // These two are read just to require their presence; every type needs them, even one that makes
  // no further use of them.
  push.Text("ID");
  push.Text("EX");
  std::string type = push.Text("TY");
  if (!push.IsComplete()) return false;

  bool isClubGame = type == "club-game-invite";
  if (isClubGame || type == "game-invite" || type == "club-invite") {
    const UserData* player = The<UserManager>().GetUser();
    // Invites need a logged-in player to compare with; the types further down do not.
    if (!player) return false;
    return type == "club-invite" ? OfferClub(push, *player) : OfferGame(push, *player, isClubGame);
  }
  if (type == "club-join-accepted" && services.isOpenedViaClubJoinNotification) {
    if (auto* tables = TableManager::InScene()) tables->OpenClub(false);
  } else if (type == "lobby-chat" && !services.LobbyChatNotificationOpenedFbid.empty()) {
    services.LobbyChatNotificationOpenedFbid = push.TextOr("FID", "1");
  } else if (type == "user-joined-notif" && services.appOpenedThroughNotification) {
    services.openedNotification = {type, {push.TextOr("FID", ""), "", ""}};
  } else if (type == "online-status-notif" && services.appOpenedThroughNotification) {
    services.openedNotification = {
        type, {push.TextOr("FID", ""), push.TextOr("SCR", ""), push.TextOr("RNK", "")}};
  }
  // An unknown type, or one whose condition above did not hold, counts as handled, so the messages
  // behind it still get their turn.
  return true;
}

const Hearer process(pushMessageWaits, ProcessPushMessages);

}  // namespace

// An invite that has expired or was shown before also counts as unusable and ends the loop.
void ProcessPushMessages() {
  auto& services = The<MobileServicesManager>();
  while (auto message = services.TakeMessage()) {
    if (!Process(services, *message)) return;
  }
}

}  // namespace game
