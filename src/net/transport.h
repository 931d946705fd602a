#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/component.h"
#include "net/server_socket.h"

namespace wire {
struct YRMessage;
}

namespace game {

using namespace engine;

// A way to the server that stays open: it connects, asks to be let in, answers the server's
// heartbeats, gives up a connection that has gone silent, and tries again, on another port after a
// while. Each kind of socket has a manager that derives from this.
class Transport : public ServerSocket::Listener {
 public:
  enum class State : int32_t {
    None = 0,
    Connect = 1,     // the next attempt is due
    Connecting = 2,  // a socket is opening
    Connected = 3,   // it is open and has asked to be let in
    Acked = 4,       // messages may pass
  };

  struct Rules {
    std::string host;
    int port = 0;
    int altPort = 0;
    // A connection that was given up is taken up again when it opens late.
    bool adoptsLate = true;
    // Also when it speaks again; it is then taken as let in.
    bool adoptsSpeaking = false;
  };

  void Connect();
  bool IsConnected() const;
  // Only the packet that asks to be let in may leave earlier; all else is lost without a trace.
  void SendMessageToRouter(std::string_view json, bool joinPacket);
  // Closes everything, until the next Connect.
  void Reload();
  // The player is logged in elsewhere, so that this never connects again.
  bool IsKicked() const { return kicked_; }
  const std::string& GetHost() const { return host_; }

 protected:
  // The component is the manager itself.
  Transport(Component& self, const Rules& rules);
  ~Transport();

  // Not opened yet.
  virtual std::shared_ptr<ServerSocket> MakeSocket(int port) = 0;
  // The port that opened last, kept from one run to the next.
  virtual int StoredPort() = 0;
  virtual void StorePort(int port) = 0;
  // Sends one frame, or keeps it for later.
  virtual void SendFrame(std::string_view text) { currSocket_->Send(text); }
  virtual void OnJoined() {}
  virtual bool CanTry() const { return true; }

  void TryConnect();
  ServerSocket* CurrentSocket() const { return currSocket_.get(); }

 private:
  using Socket = std::shared_ptr<ServerSocket>;

  void OnSocketOpened(ServerSocket& socket) override;
  void OnSocketFailed(ServerSocket& socket) override;
  void OnSocketText(ServerSocket& socket, std::string_view text) override;

  void Opened();
  bool IsTrying() const { return state_ == State::Connect || state_ == State::Connecting; }
  void Adopt();
  // Neither the current socket nor one to take up again.
  void Dismiss(ServerSocket& socket);
  static void Close(Socket& socket);
  void Receive(std::string_view text);
  void Data(const wire::YRMessage& message, std::string_view json);

  void StartHeartbeatCheck();
  Routine CheckHeartbeat();
  void Reconnect(bool hbMissed);

  Component& self_;
  const std::string host_;
  const int port_;
  const int altPort_;
  const bool adoptsLate_;
  const bool adoptsSpeaking_;

  Socket currSocket_;
  // Given up, but it may still open.
  Socket lastSocket_;
  int currentPort_ = 0;
  State state_ = State::None;
  int hbMissed_ = 0;   // checks since the last heartbeat
  int reconnect_ = 0;  // attempts since a connection opened
  bool destroyed_ = false;
  bool kicked_ = false;  // for good: the player is logged in elsewhere
  bool reported_ = false;
  RoutineId heartbeat_ = 0;
  int nextTry_ = 0;
};

}  // namespace game
