/*
 * Looks up the host from the start until it has an address, then carries Transport's frames to one
 * of them over plain TCP. A Connect that comes earlier only sets the state, as CanTry refuses; the
 * finished look-up calls TryConnect to pick it up. OnUpdate polls the loop, then sends at most one
 * waiting frame.
 */
#include "net/network_manager.h"

#include <algorithm>

#include "foundation/prefs.h"
#include "foundation/server_address.h"
#include "foundation/singleton_steps.h"
#include "foundation/yr_player_prefs.h"
#include "net/network_client.h"
#include "net/socket_loop.h"

namespace game {

template class Singleton<NetworkManager>;

namespace {

Transport::Rules MakeRules() {
  ServerAddress server = ServerAddress::OfTcp();
  return {.host = server.host, .port = server.port, .altPort = server.altPort, .adoptsLate = false};
}

}  // namespace

NetworkManager::NetworkManager()
    : Transport(*this, MakeRules()), loop_(std::make_unique<SocketLoop>()) {}

NetworkManager::~NetworkManager() = default;

void NetworkManager::OnStart() { LookUpHost(); }

void NetworkManager::LookUpHost() {
  loop_->LookUp(GetHost(), 0, [this](const SocketLoop::Addresses& found) {
    for (const auto& each : found) addresses_.push_back(each.address().to_string());
    if (!addresses_.empty()) return TryConnect();
    // An unknown host gives no addresses. The waits are 0.5 seconds, then 1, and so on, and stay
    // at 3 from the sixth failure.
    After(std::min(0.5f * ++lookUps_, 3.0f), [this] { LookUpHost(); });
  });
}

void NetworkManager::OnUpdate() {
  loop_->Poll();
  if (sendQueue_.empty() || !IsConnected() || IsSending()) return;
  CurrentSocket()->Send(sendQueue_.front());
  sendQueue_.pop_front();
}

void NetworkManager::OnDestroyed() {
  Singleton::OnDestroyed();
  Reload();
}

std::shared_ptr<ServerSocket> NetworkManager::MakeSocket(int port) {
  namespace ip = boost::asio::ip;
  // Drawn anew for each attempt, so that a retry can reach another address. CanTry has made sure
  // that the list is not empty.
  const std::string& address = addresses_[World::Current()->random.Int(0, int(addresses_.size()))];
  return std::make_shared<NetworkClient>(
      *loop_, ip::tcp::endpoint(ip::make_address(address), static_cast<uint16_t>(port)), *this);
}

bool NetworkManager::IsSending() const {
  return static_cast<NetworkClient*>(CurrentSocket())->IsSendInProgress();
}

void NetworkManager::SendFrame(std::string_view text) {
  // A frame also waits behind older ones, or it would overtake them.
  if (IsSending() || !sendQueue_.empty()) {
    sendQueue_.emplace_back(text);
  } else {
    CurrentSocket()->Send(text);
  }
}

int NetworkManager::StoredPort() { return YRPlayerPrefs::GetInt(Prefs::CurrentPort); }

void NetworkManager::StorePort(int port) { YRPlayerPrefs::SetInt(Prefs::CurrentPort, port); }

}  // namespace game
