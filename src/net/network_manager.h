#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "foundation/singleton.h"
#include "net/transport.h"

namespace game {

class SocketLoop;

// The connection over plain TCP, for networks that spoil WebSockets. Nothing chooses it at present.
class NetworkManager : public Singleton<NetworkManager>, public Transport {
 public:
  NetworkManager();
  ~NetworkManager() override;

  void OnStart() override;
  void OnUpdate() override;
  void OnDestroyed() override;

 private:
  std::shared_ptr<ServerSocket> MakeSocket(int port) override;
  int StoredPort() override;
  void StorePort(int port) override;
  void SendFrame(std::string_view text) override;
  void OnJoined() override { sendQueue_.clear(); }
  bool CanTry() const override { return !addresses_.empty(); }

  void LookUpHost();
  bool IsSending() const;

  const std::unique_ptr<SocketLoop> loop_;
  std::vector<std::string> addresses_;  // of the host
  int lookUps_ = 0;
  // One leaves each frame, while nothing else is being sent.
  std::deque<std::string> sendQueue_;
};

}  // namespace game
