#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "server/players.h"
#include "server/server_key.h"
#include "server/session.h"

namespace server {

// A game server for one machine: the peer of the tests, and of a game that has no other. It speaks
// the real protocol, and knows the messages that have a handler; see "server/handlers.h".
class Server {
 public:
  struct Options {
    // 0 takes any free port.
    int port = 0;
    int bundlesPort = 0;
    // Where the players and the key are kept.
    std::string folder;
    // Folders that are offered as bundles, besides the public key.
    std::string bundles;
    double heartbeatSeconds = 5;
  };
  // Throws when a port is taken.
  explicit Server(const Options& options);
  ~Server();

  int Port() const;
  int BundlesPort() const;
  // Until the process is asked to end.
  void Run();

  ServerKey key;
  Players players;

  // The session now belongs to this player. Any other one of theirs is told so, and ends.
  void LogIn(Session& session, Player& player);
  // None when the player is not connected.
  Session* Find(std::string_view userId) const;
  // Runs once, later. Look sessions up again then: they may be gone.
  void After(double seconds, std::function<void()> step);

 private:
  friend class Connection;
  struct Sockets;

  void Receive(Session& session, std::string_view frame);
  void Accept();
  void Beat();
  void SaveSoon();

  const double heartbeatSeconds_;
  bool savingSoon_ = false;
  const std::unique_ptr<Sockets> sockets_;
};

}  // namespace server
