#include "server/connection.h"

#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>
#include <chrono>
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
  void Accept();
  void Read();
  void Answer(std::string_view frame);
  void Write();
  void SayGoodbye();

  beast::websocket::stream<beast::tcp_stream, kCompresses> stream_;
  const Closed closed_;
  boost::asio::steady_timer patience_{stream_.get_executor()};
  Pace questions_{0.02, 200};  // before the login
  beast::http::request<beast::http::empty_body> greeting_;
  beast::flat_buffer read_;
  std::deque<std::string> waiting_;
  size_t waitingBytes_ = 0;
  int64_t told_ = 0;  // by the last of them
  bool open_ = false;
  bool closing_ = false;
};

void WebSocket::Open() {
  error_code ignored;
  stream_.next_layer().socket().set_option(boost::asio::ip::tcp::no_delay(true), ignored);
  stream_.set_option(beast::websocket::stream_base::timeout::suggested(beast::role_type::server));
  stream_.read_message_max(kLargestFrame);
  stream_.auto_fragment(false);
  // This machine allows only so many, so nobody stays who doesn't join.
  patience_.expires_after(std::chrono::seconds(30));
  patience_.async_wait([weak = weak_from_this()](error_code) {
    auto self = std::static_pointer_cast<WebSocket>(weak.lock());
    if (self && !self->joined) self->stream_.next_layer().cancel();
  });
  beast::http::async_read(stream_.next_layer(), read_, greeting_,
                          [self = Self()](error_code error, size_t) {
                            // Browsers let any page of the web talk to this machine, and name it.
                            bool isPage = self->greeting_.count(beast::http::field::origin) > 0;
                            error || isPage ? self->closed_(*self) : self->Accept();
                          });
}

void WebSocket::Accept() {
  read_.clear();
  stream_.async_accept(greeting_, [self = Self()](error_code error) {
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
    if (self->closing_) {
      self->read_.clear();
      return self->Read();
    }
    self->Answer({static_cast<const char*>(frame.data()), frame.size()});
  });
}

// Whoever says more than any client does has to wait: all others would otherwise, here and where
// they hear of it.
void WebSocket::Answer(std::string_view frame) {
  constexpr double kLong = 10'000;  // takes as much time as two
  server.Receive(*this, frame);
  // Another connection gives the player no more.
  Pace& questions = player ? player->questions : questions_;
  double now = server.clock.Now();
  questions.Count(now, 1 + static_cast<double>(frame.size()) / kLong);
  read_.clear();
  double wait = questions.Wait(now);
  wait > 0 ? server.clock.After(wait, [self = Self()] { self->Read(); }) : Read();
}

void WebSocket::SendText(std::string_view json) {
  if (!open_ || closing_) return;
  // Nobody listens any more. The end of the reading is the end of the connection.
  if (waitingBytes_ > kMostWaiting) return stream_.next_layer().cancel();
  waiting_.push_back(engine::crypto::ToBase64(json));
  waitingBytes_ += waiting_.back().size();
  told_ = server.Tell();
  if (waiting_.size() > 1) return;
  // After all that this message or moment brings about.
  boost::asio::post(stream_.get_executor(), [self = Self()] { self->Write(); });
}

void WebSocket::Write() {
  server.Keep(told_);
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
