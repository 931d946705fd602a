#include "services/mobile_services_manager.h"

#include <charconv>
#include <optional>

#include "account/user_manager.h"
#include "engine/phone.h"
#include "engine/phone/mobile_backend.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "home/deep_link_manager.h"
#include "home/invites.h"
#include "lobby/table_manager.h"
#include "social/toast_manager.h"
#include "wire/social/club_roles.h"
#include "wire/social/game_invite.h"
#include "wire/social/share_link.h"

namespace game {
namespace {

// Push services carry 4 KB.
constexpr size_t kLargestMessage = 8192;

// Flags have a value for players and another for those who work on the game.
#ifdef __OPTIMIZE__
constexpr char kFlagEnding[] = "_prod";
#else
constexpr char kFlagEnding[] = "_dev";
#endif

MobileBackend& Backend() { return *World::Current()->phone->backend; }

// Reads what a push message carries. It is complete when nothing asked for was missing.
class PushReader {
 public:
  explicit PushReader(const std::map<std::string, std::string>& data) : data_(data) {}

  bool IsComplete() const { return complete_; }
  std::string Text(const char* key) {
    auto found = data_.find(key);
    if (found != data_.end()) return found->second;
    complete_ = false;
    return {};
  }
  std::string TextOr(const char* key, const char* otherwise) const {
    auto found = data_.find(key);
    return found == data_.end() || found->second.empty() ? otherwise : found->second;
  }
  template <class Number>
  Number Read(const char* key) {
    std::string text = Text(key);
    Number value{};
    auto [stop, problem] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (problem != std::errc() || stop != text.data() + text.size()) complete_ = false;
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
  if (!push.IsComplete() || The<ToastManager>().HasShownInvite(invite.id)) return false;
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
  std::string club = fromClub ? push.Text("CLC") : "";
  if (!push.IsComplete() || invite.roomId.empty() || invite.name.empty()) return false;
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
  return push.IsComplete() && invite.userId == player.id && invites::OfferClub(invite);
}

}  // namespace

void MobileServicesManager::Initialize() {
  if (initialized_) return;
  initialized_ = true;
  Backend().Initialize({*this, [this](bool available) {
                          if (available) StartBackend();
                        }});
}

void MobileServicesManager::StartBackend() {
  if (isListening_) return;
  isListening_ = true;
  MobileBackend& backend = Backend();
  backend.tokenReceived.Listen(*this, [this](const auto& token) { OnTokenReceived(token); });
  backend.messageReceived.Listen(*this, [this](const auto& push) { OnMessageReceived(push); });
  backend.linkReceived.Listen(*this, [this](const auto& link) { OnDynamicLink(link); });
  backend.FetchFlags({{Prefs::BypassFBAuth, false}}, {*this, [this](bool done) {
                                                        if (done) remoteConfigInitialized_ = true;
                                                      }});
}

bool MobileServicesManager::GetRemoteConfigBool(const std::string& key) const {
  return remoteConfigInitialized_ && Backend().Flag(key + kFlagEnding);
}

bool MobileServicesManager::ShouldBypassFbAuth() const {
  return GetRemoteConfigBool(Prefs::BypassFBAuth);
}

std::string MobileServicesManager::GetToken() {
  Backend().RequestToken();
  return YRPlayerPrefs::GetString(Prefs::PnToken);
}

void MobileServicesManager::LogEvent(const std::string& name) {
  if (initialized_) Backend().LogEvent(name);
}

void MobileServicesManager::OnTokenReceived(const std::string& token) {
  if (token.empty()) return;
  YRPlayerPrefs::SetString(Prefs::PnToken, token);
  YRPlayerPrefs::Flush();
}

void MobileServicesManager::OnDynamicLink(const std::string& link) {
  wire::Text message = wire::FindShareText(link);
  if (!message.IsNull()) The<DeepLinkManager>().SaveMessage(message);
}

// --- Push messages ---

void MobileServicesManager::OnMessageReceived(const PushMessage& message) {
  size_t size = 0;
  for (const auto& [key, value] : message.data) size += key.size() + value.size();
  if (size == 0 || size > kLargestMessage) return;

  if (message.openedApp) appOpenedThroughNotification = true;
  std::string type = PushReader(message.data).TextOr("TY", "");
  if (type == "club-join-accepted") isOpenedViaClubJoinNotification = message.openedApp;
  if (type == "lobby-chat") {
    LobbyChatNotificationOpenedFbid = std::string(message.openedApp ? "1" : "");
  }
  messages_.push_back(message.data);
  if (World::Current()->ActiveScene() != "LoadingScene") ProcessPendingMessageReceived();
}

void MobileServicesManager::ProcessPendingMessageReceived() {
  while (!messages_.empty()) {
    Payload payload = std::move(messages_.front());
    messages_.pop_front();
    if (!Process(payload)) return;
  }
}

bool MobileServicesManager::Process(const Payload& payload) {
  PushReader push(payload);
  push.Text("ID");
  push.Text("EX");
  std::string type = push.Text("TY");
  if (!push.IsComplete()) return false;

  bool isClubGame = type == "club-game-invite";
  if (isClubGame || type == "game-invite" || type == "club-invite") {
    const UserData* player = The<UserManager>().GetUser();
    if (!player) return false;
    return type == "club-invite" ? OfferClub(push, *player) : OfferGame(push, *player, isClubGame);
  }
  if (type == "club-join-accepted" && isOpenedViaClubJoinNotification) {
    if (auto* tables = TableManager::InScene()) tables->OpenClub(false);
  } else if (type == "lobby-chat" && !LobbyChatNotificationOpenedFbid.empty()) {
    LobbyChatNotificationOpenedFbid = push.TextOr("FID", "1");
  } else if (type == "user-joined-notif" && appOpenedThroughNotification) {
    openedNotification = {type, {push.TextOr("FID", ""), "", ""}};
  } else if (type == "online-status-notif" && appOpenedThroughNotification) {
    openedNotification = {type,
                          {push.TextOr("FID", ""), push.TextOr("SCR", ""), push.TextOr("RNK", "")}};
  }
  return true;
}

}  // namespace game
