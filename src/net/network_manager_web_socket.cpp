/*
 * Runs Transport over a WebSocket whose callbacks come while OnUpdate polls loop_, and so on the
 * thread that calls it. MakeSocket builds the address and hands it to makeSocket, which the
 * constructor sets to a real WebSocket on that loop. The port that opened last is kept in
 * ThePreferences.
 */
#include "net/network_manager_web_socket.h"

#include "engine/phone.h"
#include "engine/preferences.h"
#include "foundation/prefs.h"
#include "foundation/server_address.h"
#include "foundation/singleton_steps.h"
#include "net/socket_loop.h"
#include "net/web_socket.h"

namespace game {

template class Singleton<NetworkManagerWebSocket>;

namespace {

constexpr char kPath[] = "/ws";

Transport::Rules MakeRules() {
  ServerAddress server = ServerAddress::OfWebSocket();
  return {.host = server.host, .port = server.port, .altPort = server.altPort};
}

Preferences& ThePreferences() { return *ThePhone().preferences; }

}  // namespace

NetworkManagerWebSocket::NetworkManagerWebSocket()
    : Transport(*this, MakeRules()), loop_(std::make_unique<SocketLoop>()) {
  makeSocket = [this](const std::string& address, Listener& listener) {
    return MakeWebSocket(*loop_, address, listener);
  };
}

NetworkManagerWebSocket::~NetworkManagerWebSocket() = default;

void NetworkManagerWebSocket::OnUpdate() { loop_->Poll(); }

void NetworkManagerWebSocket::OnDestroyed() {
  Singleton::OnDestroyed();
  // The sockets belong to the base class, which is destroyed after loop_, so they have to be let
  // go here, while their loop still exists.
  Reload();
}

std::shared_ptr<ServerSocket> NetworkManagerWebSocket::MakeSocket(int port) {
  return makeSocket("ws://" + GetHost() + ":" + std::to_string(port) + kPath, *this);
}

int NetworkManagerWebSocket::StoredPort() { return ThePreferences().GetInt(Prefs::CurrentPort); }

void NetworkManagerWebSocket::StorePort(int port) {
  ThePreferences().SetInt(Prefs::CurrentPort, port);
}

}  // namespace game
