#pragma once

#include <sys/types.h>

#include <string>

#include "tests/support/temporary_data.h"

namespace tests {

// The local game server as a process of its own, on free ports. As long as it lives, the settings
// lead every new world to it.
class GameServer {
 public:
  // A fast one keeps a faster clock than the real one.
  explicit GameServer(double speed = 1, bool hasOffers = false);
  ~GameServer();

  // At once, without a goodbye; Start then takes the same ports and players again.
  void Kill();
  void Start();
  // Holds it still: connections stay, and nothing is said.
  void Pause();
  void Continue();
  // Its clock, in seconds since 1970, which goes on while it is killed. What is skipped, is so from
  // the next start on.
  double UnixTime() const;
  void Skip(double seconds) { begin_ += seconds; }
  // Asks it to end, and gives its exit status.
  int End();

  int Port() const { return port_; }
  // Clients connect here instead, for example to something that leads to the server.
  static void SetPort(int port);
  // Where it keeps its files.
  static std::string Folder();
  // Somebody pays for this in its test store.
  static void Sell(const std::string& product, const std::string& token);
  // All that it has printed.
  std::string Output() const;

 private:
  int Wait();

  TemporaryData data_;
  const double speed_;
  const double started_;  // in real time
  double begin_;
  const bool hasOffers_;
  pid_t process_ = 0;
  int port_ = 0;
  int bundlesPort_ = 0;
};

}  // namespace tests
