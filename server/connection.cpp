#include "server/connection.h"

#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>

#include "engine/crypto.h"
#include "server/server.h"

namespace server {
namespace {

namespace beast = boost::beast;
using boost::system::error_code;

constexpr size_t kLargestFrame = 1 << 20;
constexpr size_t kMostWaiting = 16 << 20;  // bytes
constexpr bool kCompresses = false;

class WebSocket final : public Connection {
 public:
  WebSocket(Server& server, boost::asio::ip::tcp::socket socket, Closed closed)
      : Connection(server), stream_(std::move(socket)), closed_(std::move(closed)) {}

  void Open() override;
  void SendText(std::string_view json) override;
  void Close() override;

 private:
  std::shared_ptr<WebSocket> Self() {
    return std::static_pointer_cast<WebSocket>(shared_from_this());
  }
  void Read();
  void Write();
  void SayGoodbye();

  beast::websocket::stream<beast::tcp_stream, kCompresses> stream_;
  const Closed closed_;
  beast::flat_buffer read_;
  std::deque<std::string> waiting_;
  size_t waitingBytes_ = 0;
  bool open_ = false;
  bool closing_ = false;
};

void WebSocket::Open() {
  error_code ignored;
  stream_.next_layer().socket().set_option(boost::asio::ip::tcp::no_delay(true), ignored);
  stream_.set_option(beast::websocket::stream_base::timeout::suggested(beast::role_type::server));
  stream_.read_message_max(kLargestFrame);
  stream_.auto_fragment(false);
  stream_.async_accept([self = Self()](error_code error) {
    if (error) return self->closed_(*self);
    self->open_ = true;
    self->Read();
  });
}

void WebSocket::Read() {
  stream_.async_read(read_, [self = Self()](error_code error, size_t) {
    if (error) {
      self->open_ = false;
      return self->closed_(*self);
    }
    auto frame = self->read_.cdata();
    if (!self->closing_) {
      self->server.Receive(*self, {static_cast<const char*>(frame.data()), frame.size()});
    }
    self->read_.clear();
    self->Read();
  });
}

void WebSocket::SendText(std::string_view json) {
  if (!open_ || closing_) return;
  // Nobody listens any more. The end of the reading is the end of the connection.
  if (waitingBytes_ > kMostWaiting) return stream_.next_layer().cancel();
  waiting_.push_back(engine::crypto::ToBase64(json));
  waitingBytes_ += waiting_.back().size();
  if (waiting_.size() > 1) return;
  // After all that this message or moment brings about.
  boost::asio::post(stream_.get_executor(), [self = Self()] {
    self->server.Keep();
    self->Write();
  });
}

void WebSocket::Write() {
  stream_.async_write(boost::asio::buffer(waiting_.front()),
                      [self = Self()](error_code error, size_t) {
                        if (error) return;
                        self->waitingBytes_ -= self->waiting_.front().size();
                        self->waiting_.pop_front();
                        if (!self->waiting_.empty()) {
                          self->Write();
                        } else if (self->closing_) {
                          self->SayGoodbye();
                        }
                      });
}

void WebSocket::Close() {
  if (!open_ || std::exchange(closing_, true)) return;
  if (waiting_.empty()) SayGoodbye();
}

void WebSocket::SayGoodbye() {
  stream_.async_close(beast::websocket::close_code::normal, [self = Self()](error_code) {});
}

}  // namespace

std::shared_ptr<Connection> Connection::Make(Server& server, boost::asio::ip::tcp::socket socket,
                                             Closed closed) {
  return std::make_shared<WebSocket>(server, std::move(socket), std::move(closed));
}

}  // namespace server
