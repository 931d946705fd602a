/*
 * Runs the game's plain TCP transport against a socket on the loopback interface that the test
 * reads and writes itself. Accept() takes the connection the game opens, Next() cuts one frame out
 * of the received bytes, and Send() writes raw bytes, so frames can be joined or split at will.
 * Everything happens on one thread: the waiting helpers run the game between their attempts, or it
 * would never get to connect or send.
 */
#include "net/network_manager.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/write.hpp>
#include <string>
#include <vector>

#include "engine/crypto.h"
#include "engine/settings.h"
#include "net/network.h"
#include "tests/support/harness.h"

namespace game {
namespace {

namespace asio = boost::asio;
using engine::crypto::FromBase64;
using engine::crypto::ToBase64;

// The game on plain TCP, and a server that the test plays.
class NetworkManagerTest : public testing::Test {
 protected:
  NetworkManagerTest() {
    // One frame is about a millisecond, the same as the sleep in Wait(), so game time keeps
    // roughly to real time.
    game.frame = 1.0f / 1024;
    settings::Set("server_tcp_host", "127.0.0.1");
    std::string port = std::to_string(acceptor.local_endpoint().port());
    settings::Set("server_port", port);
    // Both ports lead to the same acceptor, so it does not matter which of them the game tries.
    settings::Set("server_alt_port", port);
    Network::UseWebSocket = false;
    Network::UseSocketTransport = true;
    // A blocking accept would stop the game that is supposed to connect.
    acceptor.non_blocking(true);
  }
  ~NetworkManagerTest() override {
    Network::UseSocketTransport = false;
    for (const char* name : {"server_tcp_host", "server_port", "server_alt_port"}) {
      settings::Set(name, "");
    }
  }

  template <class Condition>
  void Wait(Condition holds) {
    // Gives up after 10'000 rounds, which is at least ten seconds of sleeping.
    for (int i = 0; !holds(); ++i) {
      ASSERT_LT(i, 10'000) << "still waiting";
      game.Run();
      usleep(1000);
    }
  }
  void Accept() {
    Wait([&] {
      boost::system::error_code error;
      acceptor.accept(client, error);
      return !error;
    });
    client.non_blocking(true);
  }
  // The next frame that the game sends, as JSON.
  std::string Next() {
    Wait([&] {
      char bytes[4096];
      boost::system::error_code error;
      // When nothing has come yet, this sets the error and returns 0, so nothing is appended and
      // the game gets another frame.
      size_t size = client.read_some(asio::buffer(bytes), error);
      received.append(bytes, size);
      return received.find('`') != received.npos;
    });
    size_t end = received.find('`');
    auto json = FromBase64(received.substr(0, end));
    // Bytes after the backtick belong to the next frame and stay for the next call.
    received.erase(0, end + 1);
    return json.value_or("no Base64");
  }
  void Send(const std::string& bytes) { asio::write(client, asio::buffer(bytes)); }

  asio::io_context context;
  // Port 0 lets the system choose a free one; the constructor reads it back for the settings.
  asio::ip::tcp::acceptor acceptor{context, {asio::ip::address_v4::loopback(), 0}};
  asio::ip::tcp::socket client{context};
  std::string received;
  tests::Harness game;
};

TEST_F(NetworkManagerTest, SpeaksFramesThatEndWithABacktick) {
  // The address is not known yet.
  NetworkManager::Instance()->Connect();
  Accept();
  EXPECT_NE(Next().find(R"("RH":"jo")"), std::string::npos);
  // Sent before the server has let the game in, so it is dropped: the next frame to arrive is the
  // question for the player, not this one.
  Network::Send("us", "lost");

  // Several frames in one piece, and one in two.
  std::string letIn = ToBase64(R"({"RH":"ja"})") + "`";
  std::string heartbeat = ToBase64(R"({"RH":"hb"})") + "`";
  // Two whole frames and the first five characters of a third. One heartbeat is answered now, and
  // the other after its remainder has come.
  Send(letIn + heartbeat + heartbeat.substr(0, 5));
  EXPECT_NE(Next().find(R"("PU":"UG")"), std::string::npos);
  EXPECT_NE(Next().find(R"("RH":"ha")"), std::string::npos);
  Send(heartbeat.substr(5));
  EXPECT_NE(Next().find(R"("RH":"ha")"), std::string::npos);

  // What is sent at once leaves in order.
  for (const char* code : {"A", "B", "C"}) Network::Send("us", code);
  for (const char* code : {"A", "B", "C"}) {
    EXPECT_NE(Next().find("\"PU\":\"" + std::string(code) + "\""), std::string::npos);
  }

  // No frame is that long: the game tries again.
  Send(std::string(70'000, 'A'));
  // Accept() uses this same socket again, and it can't take a new connection while it is open.
  // Leftover bytes are cleared so that they don't run into the first new frame.
  client.close();
  received.clear();
  Accept();
  EXPECT_NE(Next().find(R"("RH":"jo")"), std::string::npos);
}

}  // namespace
}  // namespace game
