#pragma once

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
    // How often faster than real time its clock goes.
    double speed = 1;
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

  const double heartbeatSeconds_;
  const double speed_;
  const bool staysForClients_;
  bool isEnding_ = false;
  const std::unique_ptr<Sockets> sockets_;
  const engine::files::FolderLock lock_;
  const WallClock wallClock_;
  Server server_;
};

}  // namespace server
