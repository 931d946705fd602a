#pragma once

#include <sys/types.h>

#include <atomic>
#include <string>

#include "tests/support/temporary_data.h"

namespace tests {

// The local game server as a process of its own, on free ports. As long as it lives, the settings
// lead every new world to it.
class GameServer {
 public:
  // Its clock is the machine's, or stands still but for what Pass says. Then a game in quick motion
  // and its server are never ahead of each other, however busy the machine is.
  explicit GameServer(bool isDriven = false, bool hasOffers = false);
  ~GameServer();

  // Time passes for a game. Comes back when it has for the server, too.
  void Pass(double seconds);
  // In a forked process, for the game of somebody else: both games wait for each other.
  void JoinAsOther();
  void LeaveAsOther();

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
  // The times of both games, for both processes; infinite for one that is not there.
  struct Times {
    std::atomic<double> own, other;
  };

  int Wait();
  double Passed() const;

  TemporaryData data_;
  const double begun_;  // by the machine's clock
  double begin_;
  const bool hasOffers_;
  Times* times_ = nullptr;  // none when it is not driven
  bool isOther_ = false, isPaused_ = false;
  int driver_ = -1;
  double startedAt_ = 0;
  pid_t process_ = 0;
  int port_ = 0;
  int bundlesPort_ = 0;
};

}  // namespace tests
