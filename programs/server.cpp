// A game server on this machine.

#include <boost/asio/error.hpp>
#include <boost/system/system_error.hpp>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <string>
#include <thread>
#include <utility>

#include "engine/files.h"
#include "engine/resources.h"
#include "engine/settings.h"
#include "server/host.h"
#include "wire/local_server.h"

namespace {

constexpr char kUsage[] =
    "server [--port N] [--bundles-port N] [--folder FOLDER] [--heartbeat SECONDS]\n"
    "       [--time SECONDS] [--driven] [--offers] [--unless-configured] [--share]\n"
    "  --port               where clients connect; 0 takes any free port\n"
    "  --bundles-port       the same for bundles\n"
    "  --folder             where the players are kept\n"
    "  --heartbeat          the time between two signs of life\n"
    "  --time               what the machine's clock says at first, in seconds since 1970\n"
    "  --driven             time passes only as standard input says (server/host.h)\n"
    "  --offers             sells what is on offer for a time, too\n"
    "  --unless-configured  ends at once when the settings name another server\n"
    "  --share              one of several on this machine: waits while another one has the "
    "ports,\n"
    "                       and ends when its last client has gone\n";

struct Options {
  // Starting values, which Read then overwrites one by one. The folders are worked out when the
  // options are made, before the command line is read.
  server::Host::Options host{.port = wire::kLocalServerPort,
                             .bundlesPort = wire::kLocalBundlesPort,
                             .folder = engine::files::DataFolder() + "/server",
                             .bundles = engine::resources::Folder() + "../server/bundles"};
  bool unlessConfigured = false;
};

bool Read(int count, char** words, Options& options) {
  for (int i = 1; i < count; ++i) {
    std::string name = words[i];
    // Picks the switch that a name stands for. Null means that the name is no switch, so it either
    // takes a value or is unknown.
    bool* flag = name == "--offers"              ? &options.host.offers
                 : name == "--driven"            ? &options.host.isDriven
                 : name == "--share"             ? &options.host.staysForClients
                 : name == "--unless-configured" ? &options.unlessConfigured
                                                 : nullptr;
    if (flag) {
      *flag = true;
      // Switches have no value, so the next word must be left for the next round.
      continue;
    }
    if (++i == count) return false;
    const char* value = words[i];
    if (name == "--port") {
      options.host.port = std::atoi(value);
    } else if (name == "--bundles-port") {
      options.host.bundlesPort = std::atoi(value);
    } else if (name == "--folder") {
      options.host.folder = value;
    } else if (name == "--heartbeat") {
      options.host.heartbeatSeconds = std::atof(value);
    } else if (name == "--time") {
      options.host.time = std::atof(value);
    } else {
      return false;
    }
  }
  // A heartbeat of zero or less is refused, and so is a word that is no number, since atof makes 0
  // of it.
  return options.host.heartbeatSeconds > 0;
}

// Throws when another server has the ports and there is no waiting for them.
std::unique_ptr<server::Host> Start(const Options& options) {
  // Ends by returning a host or by throwing. The flag belongs to the loop, so it survives the
  // failed attempts.
  for (bool hasTold = false;;) {
    try {
      return std::make_unique<server::Host>(options.host);
    } catch (const boost::system::system_error& error) {
      // Waiting helps only when the ports are taken and the server is one of several. Everything
      // else is thrown on unchanged, for main to tell it apart by its code.
      if (!options.host.staysForClients || error.code() != boost::asio::error::address_in_use)
        throw;
      // Where it is no server of ours, the game waits for one in vain.
      if (!std::exchange(hasTold, true)) {
        std::fprintf(stderr,
                     "server: waits for ports %d and %d, which another window of the game has, or "
                     "another program\n",
                     options.host.port, options.host.bundlesPort);
      }
      std::this_thread::sleep_for(std::chrono::milliseconds(200));
    }
  }
}

}  // namespace

int main(int count, char** words) try {
  Options options;
  if (!Read(count, words, options)) {
    std::fputs(kUsage, stderr);
    return 2;
  }
  std::string wanted = engine::settings::Get("server_host", "localhost");
  // An empty setting counts as this machine, just like "localhost". This comes before Start, so no
  // port is taken, and the exit code is 0 because having nothing to do is no failure.
  if (options.unlessConfigured && wanted != "localhost" && !wanted.empty()) return 0;
  auto host = Start(options);
  // Asks the host rather than the options: with port 0 the system chooses, and whoever started the
  // server learns the number here.
  std::printf("server: port %d, bundles on port %d\n", host->Port(), host->BundlesPort());
  // Output into a pipe is held back until the buffer is full, so without this a reader would wait
  // for the ports while Run() goes on.
  std::fflush(stdout);
  host->Run();
  return 0;
} catch (const boost::system::system_error& error) {
  // Reached for taken ports when the server doesn't wait for them. This handler stands before the
  // one for std::exception, which would catch the same error first.
  bool isTaken = error.code() == boost::asio::error::address_in_use;
  std::fprintf(stderr, "server: %s\n", isTaken ? "another one runs here already" : error.what());
  return 1;
} catch (const engine::files::FolderInUse& error) {
  std::fprintf(stderr, "server: %s by another one\n", error.what());
  return 1;
} catch (const std::exception& error) {
  std::fprintf(stderr, "server: %s\n", error.what());
  return 1;
}
