#pragma once

#include <functional>
#include <memory>
#include <string>

#include "foundation/singleton.h"
#include "net/transport.h"

namespace game {

class SocketLoop;

// The connection that the game uses: a WebSocket with a frame of text for each message.
class NetworkManagerWebSocket : public Singleton<NetworkManagerWebSocket>, public Transport {
 public:
  NetworkManagerWebSocket();
  ~NetworkManagerWebSocket() override;

  // Makes the socket for an address. Tests put their own here.
  std::function<std::shared_ptr<ServerSocket>(const std::string& address, Listener& listener)>
      makeSocket;

  void OnUpdate() override;
  void OnDestroyed() override;

 private:
  std::shared_ptr<ServerSocket> MakeSocket(int port) override;
  int StoredPort() override;
  void StorePort(int port) override;

  const std::unique_ptr<SocketLoop> loop_;
};

}  // namespace game
