#pragma once

namespace game {

// The one place through which the game talks to its server.
class Network {
 public:
  static void Connect();
  // The server has let us in.
  static bool IsConnected();
};

}  // namespace game
