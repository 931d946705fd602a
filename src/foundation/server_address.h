#pragma once

#include <string>

namespace game {

// Where the game server is. Settings that name none mean the one that runs on this machine.
struct ServerAddress {
  std::string host;
  int port = 0;     // first tried
  int altPort = 0;  // where a network blocks the first

  static ServerAddress OfWebSocket();
  // For the other transports, which begin with the other port.
  static ServerAddress OfTcp();
  // Where the server on this machine offers its bundles; empty when the game uses another one.
  static std::string LocalBundles();
};

}  // namespace game
