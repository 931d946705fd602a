#include "server/connection.h"

#include <boost/beast/websocket.hpp>

#include "engine/crypto.h"
#include "server/server.h"

namespace server {

namespace beast = boost::beast;
using boost::system::error_code;

constexpr size_t kLargestFrame = 1 << 20;
constexpr size_t kMostWaiting = 16 << 20;  // bytes

Connection::Connection(Server& server, boost::asio::ip::tcp::socket socket, Closed closed)
    : Session(server), stream_(std::move(socket)), closed_(std::move(closed)) {}

void Connection::Open() {
  error_code ignored;
  stream_.next_layer().socket().set_option(boost::asio::ip::tcp::no_delay(true), ignored);
  stream_.set_option(beast::websocket::stream_base::timeout::suggested(beast::role_type::server));
  stream_.read_message_max(kLargestFrame);
  stream_.auto_fragment(false);
  stream_.async_accept([self = shared_from_this()](error_code error) {
    if (error) return self->closed_(*self);
    self->open_ = true;
    self->Read();
  });
}

void Connection::Read() {
  stream_.async_read(read_, [self = shared_from_this()](error_code error, size_t) {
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

void Connection::SendText(std::string_view json) {
  if (!open_ || closing_) return;
  // Nobody listens any more. The end of the reading is the end of the connection.
  if (waitingBytes_ > kMostWaiting) return stream_.next_layer().cancel();
  waiting_.push_back(engine::crypto::ToBase64(json));
  waitingBytes_ += waiting_.back().size();
  if (waiting_.size() > 1) return;
  // After all that this message or moment brings about.
  boost::asio::post(stream_.get_executor(), [self = shared_from_this()] {
    self->server.Keep();
    self->Write();
  });
}

void Connection::Write() {
  stream_.async_write(boost::asio::buffer(waiting_.front()),
                      [self = shared_from_this()](error_code error, size_t) {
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

void Connection::Close() {
  if (!open_ || std::exchange(closing_, true)) return;
  if (waiting_.empty()) SayGoodbye();
}

void Connection::SayGoodbye() {
  stream_.async_close(beast::websocket::close_code::normal,
                      [self = shared_from_this()](error_code) {});
}

}  // namespace server
