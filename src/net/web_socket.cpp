/*
 * Implements ServerSocket on Beast as a chain of asynchronous steps: the look-up, ConnectTo,
 * Greet, then one read after another. Writing goes on beside the reading, one frame at a time out
 * of waiting_. Once closing_ is set, pending callbacks may still run but tell the listener
 * nothing. The state has no lock, so calls must come on the thread that runs the loop.
 */
#include "net/web_socket.h"

#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>
#include <cstdlib>
#include <deque>

#include "net/socket_loop.h"

namespace game {
namespace {

namespace beast = boost::beast;
namespace websocket = beast::websocket;
using boost::system::error_code;

// This is 4194304 bytes, or 4 MiB. A longer message makes the read fail, and the connection with
// it.
constexpr size_t kLargestFrame = 4 << 20;
constexpr bool kCompresses = false;

// What is on its way keeps the socket alive, so that it can be forgotten at any time.
class WebSocket final : public ServerSocket, public std::enable_shared_from_this<WebSocket> {
 public:
  WebSocket(SocketLoop& loop, std::string address, Listener& listener)
      : loop_(loop), stream_(loop.Context()), listener_(listener) {
    if (address.starts_with("ws://")) address.erase(0, 5);
    size_t slash = address.find('/');
    if (slash != address.npos) path_ = address.substr(slash);
    host_ = address.substr(0, slash);
    size_t colon = host_.rfind(':');
    if (colon != host_.npos) port = std::atoi(host_.c_str() + colon + 1);
  }

  void Open() override {
    // The look-up holds the socket weakly, so one that is dropped meanwhile just ends. From
    // ConnectTo on, the callbacks keep it alive.
    loop_.LookUp(host_.substr(0, host_.rfind(':')), port,
                 [weak = weak_from_this()](const SocketLoop::Addresses& addresses) {
                   if (auto self = weak.lock()) self->ConnectTo(addresses);
                 });
  }
  bool IsOpen() const override { return open_ && !closing_; }
  void Send(std::string_view text) override {
    if (!IsOpen()) return;
    waiting_.emplace_back(text);
    // A frame stays in waiting_ while it is written, so a size of 1 means that no write is
    // running. Beast allows only one at a time.
    if (waiting_.size() == 1) Write();
  }
  void Close() override {
    if (closing_) return;
    closing_ = true;
    // Closing the TCP socket cuts short a connect or a handshake. If frames are still waiting on
    // an open socket, OnWritten says goodbye after the last.
    if (!open_) {
      Socket().close();
    } else if (waiting_.empty()) {
      SayGoodbye();
    }
  }

 private:
  beast::tcp_stream& Socket() { return beast::get_lowest_layer(stream_); }

  void ConnectTo(const SocketLoop::Addresses& addresses) {
    if (closing_) return;
    if (addresses.empty()) return Fail();
    Socket().async_connect(addresses, [self = shared_from_this()](error_code error, const auto&) {
      if (!self->closing_) error ? self->Fail() : self->Greet();
    });
  }
  void Greet() {
    error_code ignored;
    Socket().socket().set_option(boost::asio::ip::tcp::no_delay(true), ignored);
    stream_.set_option(websocket::stream_base::timeout::suggested(beast::role_type::client));
    stream_.read_message_max(kLargestFrame);
    stream_.auto_fragment(false);
    stream_.async_handshake(host_, path_, [self = shared_from_this()](error_code error) {
      if (self->closing_) return;
      if (error) return self->Fail();
      // Set before the listener is told, as it may want to send at once and Send needs it.
      self->open_ = true;
      self->Read();
      self->listener_.OnSocketOpened(*self);
    });
  }

  void Read() {
    stream_.async_read(read_, [self = shared_from_this()](error_code error, size_t) {
      if (!self->closing_) self->OnRead(error);
    });
  }
  void OnRead(error_code error) {
    // The server has closed in good order: IsOpen turns false, but no failure is told.
    if (error == websocket::error::closed) {
      open_ = false;
      return;
    }
    if (error) return Fail();
    auto frame = read_.cdata();
    if (stream_.got_text()) {
      // The view points into read_, which is cleared next, so the listener must copy what it
      // keeps.
      listener_.OnSocketText(*this, {static_cast<const char*>(frame.data()), frame.size()});
    }
    read_.clear();
    if (!closing_) Read();
  }

  void Write() {
    // Beast does not copy the bytes, so the string has to stay in the deque until OnWritten.
    stream_.async_write(boost::asio::buffer(waiting_.front()),
                        [self = shared_from_this()](error_code error, size_t) {
                          // Reading fails as well, and tells.
                          if (!error) self->OnWritten();
                        });
  }
  void OnWritten() {
    waiting_.pop_front();
    if (!waiting_.empty()) {
      Write();
    } else if (closing_) {
      SayGoodbye();
    }
  }
  void SayGoodbye() {
    stream_.async_close(websocket::close_code::normal, [self = shared_from_this()](error_code) {});
  }

  void Fail() {
    open_ = false;
    if (!std::exchange(failed_, true)) listener_.OnSocketFailed(*this);
  }

  SocketLoop& loop_;
  websocket::stream<beast::tcp_stream, kCompresses> stream_;
  Listener& listener_;
  std::string host_;
  std::string path_ = "/ws";
  beast::flat_buffer read_;
  std::deque<std::string> waiting_;
  bool open_ = false;
  bool closing_ = false;
  bool failed_ = false;
};

}  // namespace

std::shared_ptr<ServerSocket> MakeWebSocket(SocketLoop& loop, const std::string& address,
                                            ServerSocket::Listener& listener) {
  return std::make_shared<WebSocket>(loop, address, listener);
}

}  // namespace game
