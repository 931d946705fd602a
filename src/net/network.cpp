#include "net/network.h"

#include "account/user_manager.h"
#include "foundation/awaited.h"
#include "foundation/device_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/network_manager.h"
#include "net/network_manager_native.h"
#include "net/network_manager_web_socket.h"
#include "net/server_notices.h"
#include "social/chat_manager.h"
#include "table/game_manager.h"
#include "wire/account/login.h"
#include "wire/table/room_check.h"
#include "wire/table/room_join.h"

namespace game {

// --- To the server ---

Transport* Network::TheTransport() {
  if (UseWebSocket) return NetworkManagerWebSocket::Instance();
  if (UseSocketTransport) return NetworkManager::Instance();
  return NetworkManagerNative::Instance();
}

void Network::Connect() {
  UseSocketTransport = true;
  UseWebSocket = true;
  if (Transport* transport = TheTransport()) transport->Connect();
}

bool Network::IsConnected() {
  if (standIn) return true;
  Transport* transport = TheTransport();
  return transport && transport->IsConnected();
}

void Network::Reload() {
  if (Transport* transport = TheTransport()) transport->Reload();
}

void Network::Send(std::string_view router, std::string_view code) {
  wire::YRMessage message;
  message.RouterHeader = router;
  message.PayloadURI = code;
  SendMessageToRouter(message);
}

void Network::SendText(std::string_view json, bool joinPacket) {
  if (standIn) return standIn(json);
  if (Transport* transport = TheTransport()) transport->SendMessageToRouter(json, joinPacket);
}

void Network::JoinRouter() {
  auto& users = The<UserManager>();
  auto& device = The<DeviceManager>();
  wire::RouterJoinMessage message;
  message.RouterHeader = "jo";
  message.Payload = wire::RouterJoin{
      .userId = users.userData ? users.userData->id : YRPlayerPrefs::GetString(Prefs::UserId),
      .deviceId = device.GetDeviceId(),
      .os = device.Os(),
      .clientVersion = device.ClientVersion(),
      .fbid = YRPlayerPrefs::GetString(Prefs::Fbid)};
  SendMessageToRouter(message, true);
}

void Network::OnReconnect(bool hbMissed, int attempt) { ReconnectHandler(hbMissed, attempt); }

// --- From the server ---

namespace {

using Envelope = wire::YRMessage;

// Whether the message was for the handlers of the slot.
template <class Payload>
bool Tell(HandlerSlot<const Payload&>& slot, std::string_view data) {
  if (!slot) return false;
  wire::Message<Payload> message;
  if (wire::FromJson(data, message) && message.Payload) slot(*message.Payload);
  return true;
}

void OnTable(const Envelope& message, std::string_view data) {
  const std::string& code = message.PayloadURI;
  if (code == "RCA" && Tell(Network::RoomCheckAckHandler, data)) return;
  if (code == "RJA" && Tell(Network::RoomJoinAckHandler, data)) return;
  The<GameManager>().OnMessage(message.Sequence, code, data);
}

void OnUser(const Envelope& message, std::string_view data) {
  The<UserManager>().OnMessage(message.PayloadURI, data);
}

void OnChat(const Envelope& message, std::string_view data) {
  The<ChatManager>().OnMessage(message.PayloadURI, data);
}

void FetchUser() { The<UserManager>().FetchUser(); }

void OnRouterJoined(const Envelope&, std::string_view data) {
  wire::RouterJoinAckMessage message;
  bool read = wire::FromJson(data, message);
  auto& users = The<UserManager>();
  // Nobody here knows what became of the last questions, nor what has happened meanwhile.
  users.userGetDone = false;
  Awaited::OnConnected();
  Network::RouterJoinAckHandler();
  if (read && message.Payload && message.Payload->allowHybridEncryption) {
    try {
      return users.InitHybridEncryptorAsync(FetchUser, FetchUser);
    } catch (const std::exception&) {
      // The player gets in without it.
    }
  }
  users.ClearHybridEncryptor();
  users.FetchUser();
}

struct Router {
  std::string_view header;
  void (*receive)(const Envelope& message, std::string_view data);
};
constexpr Router kRouters[] = {
    {"ga", OnTable},
    {"us", OnUser},
    {"st", OnUser},
    {"ch", OnChat},
    {"ja", OnRouterJoined},
    {"cr", [](const Envelope&, std::string_view) { notices::OnSecondConnection(); }},
    {"iv", [](const Envelope&, std::string_view data) { notices::OnGameInvite(data); }},
    {"civ", [](const Envelope&, std::string_view data) { notices::OnClubInvite(data); }},
    {"smr", [](const Envelope&, std::string_view data) { notices::OnMagicRoll(data); }},
};

}  // namespace

void Network::Data(const wire::YRMessage& message, std::string_view data) {
  for (const Router& router : kRouters) {
    if (message.RouterHeader == router.header) return router.receive(message, data);
  }
}

}  // namespace game
