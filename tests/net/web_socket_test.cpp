/*
 * Runs the client socket against real peers on the loopback interface, each ending the talk in its
 * own way, and compares what the client is told with an expected string. A Peer owns a thread that
 * takes one connection, completes the handshake or not, writes fixed bytes and reads until the
 * client is gone. Told appends its callbacks to a single string, so one comparison checks both
 * which events came and in what order. The test thread polls the loop until something was told and
 * the socket is closed.
 */
#include "net/web_socket.h"

#include <gtest/gtest.h>
#include <openssl/evp.h>

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/read.hpp>
#include <boost/asio/read_until.hpp>
#include <boost/asio/write.hpp>
#include <string>
#include <thread>

#include "engine/crypto.h"
#include "net/socket_loop.h"

namespace game {
namespace {

namespace asio = boost::asio;

// What a server says to a client's key.
std::string Greeting(const std::string& question) {
  constexpr std::string_view kKey = "Sec-WebSocket-Key: ";
  size_t start = question.find(kKey) + kKey.size();
  std::string key = question.substr(start, question.find('\r', start) - start);
  // RFC 6455 has the server append this fixed text to the key, hash both with SHA-1 and return the
  // 20 bytes in Base64.
  key += "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
  std::string hash(20, '\0');
  EVP_Digest(key.data(), key.size(), reinterpret_cast<unsigned char*>(hash.data()), nullptr,
             EVP_sha1(), nullptr);
  return "HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
         "Sec-WebSocket-Accept: " +
         engine::crypto::ToBase64(hash) + "\r\n\r\n";
}

// Answers one client: shakes hands or not, says some bytes, and leaves.
class Peer {
 public:
  Peer(bool isPolite, std::string bytes)
      : thread_([this, isPolite, bytes = std::move(bytes)] { Meet(isPolite, bytes); }) {}
  ~Peer() { thread_.join(); }

  int Port() const { return acceptor_.local_endpoint().port(); }

 private:
  void Meet(bool isPolite, const std::string& bytes) {
    boost::system::error_code ignored;
    asio::ip::tcp::socket socket = acceptor_.accept();
    if (isPolite) {
      std::string question;
      asio::read_until(socket, asio::dynamic_buffer(question), "\r\n\r\n", ignored);
      asio::write(socket, asio::buffer(Greeting(question)), ignored);
    }
    asio::write(socket, asio::buffer(bytes), ignored);
    // Ends only the sending half, so the client reads all the bytes and then the end of the
    // stream. Reading on until it closes keeps unread input from turning the close into a reset,
    // which could discard bytes still on their way.
    socket.shutdown(socket.shutdown_send, ignored);
    std::string rest;
    asio::read(socket, asio::dynamic_buffer(rest), ignored);
  }

  asio::io_context context_;
  asio::ip::tcp::acceptor acceptor_{context_, {asio::ip::address_v4::loopback(), 0}};
  // Declared last because members are built in this order: the acceptor must be listening before
  // the thread uses it.
  std::thread thread_;
};

struct Told : ServerSocket::Listener {
  void OnSocketOpened(ServerSocket&) override { all += "opened "; }
  void OnSocketFailed(ServerSocket& socket) override {
    all += "failed ";
    socket.Close();
  }
  void OnSocketText(ServerSocket&, std::string_view text) override {
    all += "'" + std::string(text) + "' ";
  }
  std::string all;
};

TEST(WebSocketTest, BearsEveryPeer) {
  using std::string;
  constexpr bool kPolite = true;
  struct Case {
    const char* what;
    bool isPolite;
    string bytes;
    const char* told;
  };
  // Frames are written as raw bytes. "speaks in parts" is an unfinished text frame "he", a ping
  // between, and a final continuation "llo". Cases with zero bytes give their length, or the
  // string would end at the first zero.
  const Case cases[] = {
      {"leaves at once", !kPolite, "", "failed "},
      {"refuses", !kPolite, "HTTP/1.1 403 Forbidden\r\nContent-Length: 0\r\n\r\n", "failed "},
      {"is no web server", !kPolite, string(100'000, 'x'), "failed "},
      {"says goodbye", kPolite, string("\x88\0", 2), "opened "},
      {"leaves without one", kPolite, "", "opened failed "},
      {"leaves in a frame", kPolite, "\x81\x05hel", "opened failed "},
      {"speaks in parts", kPolite, string("\x01\x02he\x89\0\x80\x03llo", 11),
       "opened 'hello' failed "},
      {"sends bytes first", kPolite, "\x82\x02no\x81\x03yes", "opened 'yes' failed "},
      {"sends no characters", kPolite, "\x81\x02\xff\xfe", "opened failed "},
      {"breaks the rules", kPolite, "\x83\x02no", "opened failed "},
      {"promises 1 GB", kPolite, string("\x81\x7f\0\0\0\0\x40\0\0\0", 10), "opened failed "},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.what);
    // Declared before the socket, hence destroyed after it: its destructor joins a thread that
    // waits for the client to close.
    Peer peer(each.isPolite, each.bytes);
    Told told;
    SocketLoop loop;
    auto socket = MakeWebSocket(loop, "127.0.0.1:" + std::to_string(peer.Port()), told);
    socket->Open();
    while (told.all.empty() || socket->IsOpen()) loop.Poll();
    EXPECT_EQ(told.all, each.told);
    // A socket that has ended must take further calls without telling anything more.
    socket->Send("too late");
    socket->Close();
    loop.Poll();
    EXPECT_EQ(told.all, each.told);
  }
}

}  // namespace
}  // namespace game
