#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/files.h"
#include "server/clock.h"
#include "server/server.h"
#include "server/wall_clock.h"

namespace server {

// Runs a server on this machine: its sockets, its clock, and the bundles that clients load.
class Host final : private Clock {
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
    // Its time passes only as standard input says: a socket that brings the seconds since the
    // start, each a double, and gets a byte back when all that was due is done.
    bool isDriven = false;
    // What the machine's clock says at first, in Unix time; 0 is now.
    double time = 0;
    // Whether there are offers for a time.
    bool offers = false;
    // When asked to end, goes on for the clients that are still there.
    bool staysForClients = false;
  };
  // Throws when a port is taken, or another server keeps its players in the folder.
  explicit Host(const Options& options);
  ~Host();

  int Port() const;
  int BundlesPort() const;
  // Until the process is asked to end.
  void Run();

 private:
  struct Sockets;

  double Now() const override;
  double UnixTime() const override;
  void After(double seconds, std::function<void()> step) override;
  void Accept();
  void EndWhenAsked();
  void Beat();
  void FollowDriver();

  const double heartbeatSeconds_;
  const bool staysForClients_;
  bool isEnding_ = false;
  double driven_ = 0;
  std::multimap<double, std::function<void()>> due_;  // while it is driven
  const std::unique_ptr<Sockets> sockets_;
  const engine::files::FolderLock lock_;
  const WallClock wallClock_;
  Server server_;
};

}  // namespace server
