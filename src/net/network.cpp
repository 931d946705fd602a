#include "net/network.h"

#include "foundation/device_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/network_manager.h"
#include "net/network_manager_native.h"
#include "net/network_manager_web_socket.h"
#include "net/routers.h"
#include "wire/account/login.h"

namespace game {

HandlerSlot<const wire::RoomCheckAck&> Network::RoomCheckAckHandler;
HandlerSlot<const wire::RoomJoinAck&> Network::RoomJoinAckHandler;
HandlerSlot<> Network::RouterJoinAckHandler;
HandlerSlot<bool, int> Network::ReconnectHandler;
std::function<void(std::string_view json)> Network::standIn;

// --- To the server ---

Transport* Network::TheTransport() {
  // The WebSocket is asked for first, so it wins when both flags are set, as Connect does. Before
  // Connect both are false, and the native transport answers.
  if (UseWebSocket) return NetworkManagerWebSocket::Instance();
  if (UseSocketTransport) return NetworkManager::Instance();
  return NetworkManagerNative::Instance();
}

void Network::Connect() {
  if (standIn) return JoinRouter();
  UseSocketTransport = true;
  UseWebSocket = true;
  if (Transport* transport = TheTransport()) transport->Connect();
}

bool Network::IsConnected() {
  if (standIn) return true;
  Transport* transport = TheTransport();
  // The transport is null while the application quits; that counts as not connected.
  return transport && transport->IsConnected();
}

bool Network::IsKicked() {
  if (standIn) return false;
  Transport* transport = TheTransport();
  return transport && transport->IsKicked();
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
  auto& device = The<DeviceManager>();
  wire::RouterJoinMessage message;
  message.RouterHeader = "jo";
  message.Payload = wire::RouterJoin{.userId = YRPlayerPrefs::GetString(Prefs::UserId),
                                     .deviceId = device.GetDeviceId(),
                                     .os = device.Os(),
                                     .clientVersion = device.ClientVersion(),
                                     .fbid = YRPlayerPrefs::GetString(Prefs::Fbid)};
  // Marked as a join packet, because the server has not let us in yet and the message would
  // otherwise be lost.
  SendMessageToRouter(message, true);
}

void Network::OnReconnect(bool hbMissed, int attempt) { ReconnectHandler(hbMissed, attempt); }

// --- From the server ---

void Network::Data(const wire::YRMessage& message, std::string_view data) {
  Routers::Receive(message, data);
}

}  // namespace game
