#include "server/host.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <boost/asio/ip/tcp.hpp>
#include <csignal>
#include <thread>

#include "tests/support/temporary_data.h"

namespace server {
namespace {

// Two would write over each other's players.
TEST(Host, HasItsFolderToItself) {
  tests::TemporaryData data;
  const Host::Options options{.folder = data.Folder() + "/server"};
  {
    Host first(options);
    EXPECT_THROW(Host{options}, engine::files::FolderInUse);
  }
  Host next(options);
}

// What the server says to a greeting with this line.
std::string Greet(int port, const std::string& line) {
  boost::asio::ip::tcp::iostream socket("127.0.0.1", std::to_string(port));
  socket << "GET /ws HTTP/1.1\r\nHost: localhost\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
            "Sec-WebSocket-Key: AAAAAAAAAAAAAAAAAAAAAA==\r\nSec-WebSocket-Version: 13\r\n"
         << line << "\r\n"
         << std::flush;
  std::string answer;
  std::getline(socket, answer);
  return answer;
}

// A browser lets every page talk to this machine.
TEST(Host, HasNoWordForPagesOfTheWeb) {
  tests::TemporaryData data;
  Host host({.folder = data.Folder() + "/server"});
  std::thread running([&] { host.Run(); });
  EXPECT_EQ(Greet(host.Port(), ""), "HTTP/1.1 101 Switching Protocols\r");
  EXPECT_EQ(Greet(host.Port(), "Origin: https://somewhere.example\r\n"), "");
  kill(getpid(), SIGTERM);
  running.join();
}

}  // namespace
}  // namespace server
