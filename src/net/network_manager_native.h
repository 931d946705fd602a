#pragma once

#include <map>
#include <memory>

#include "foundation/singleton.h"
#include "net/transport.h"
#include "net/websockets.h"

namespace game {

// The connection through the plain functions of "net/websockets.h". Until the first Connect of
// Network it stands in for the WebSocket, and is never connected.
class NetworkManagerNative : public Singleton<NetworkManagerNative>, public Transport {
 public:
  NetworkManagerNative();

  void OnUpdate() override;
  void OnDestroyed() override;

 private:
  class Socket;

  std::shared_ptr<ServerSocket> MakeSocket(int port) override;
  int StoredPort() override;
  void StorePort(int port) override;

  // Those that somebody still holds.
  std::map<websockets::SocketHandle, std::weak_ptr<Socket>> sockets_;
};

}  // namespace game
