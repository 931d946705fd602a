/*
 * Sends and receives frames over TCP with asynchronous calls, each handler starting the next step.
 * A failure goes to the listener, whereas Close ends things silently. Every handler holds a shared
 * pointer, so the client must be owned by one before Open and lives until its last handler has
 * run.
 */
#include "net/network_client.h"

#include <boost/asio/read_until.hpp>
#include <boost/asio/write.hpp>

#include "net/socket_loop.h"

namespace game {

namespace asio = boost::asio;
using boost::system::error_code;

NetworkClient::NetworkClient(SocketLoop& loop, asio::ip::tcp::endpoint address, Listener& listener)
    : socket_(loop.Context()), address_(std::move(address)), listener_(listener) {}

void NetworkClient::Open() {
  socket_.async_connect(address_, [self = shared_from_this()](error_code error) {
    if (self->closed_) return;
    if (error) return self->Fail();
    error_code ignored;
    self->socket_.set_option(asio::ip::tcp::no_delay(true), ignored);
    // Set before the listener is told, so that it can send from within the callback.
    self->open_ = true;
    self->Read();
    self->listener_.OnSocketOpened(*self);
  });
}

void NetworkClient::Send(std::string_view text) {
  if (!open_) return;
  waiting_.emplace_back(text) += delim;
  // More than one entry means that a write is under way, whose handler goes on with the next. Two
  // writes at once could mix their bytes. The deque keeps the front string in place while others
  // are added.
  if (waiting_.size() == 1) Write();
}

void NetworkClient::Write() {
  asio::async_write(socket_, asio::buffer(waiting_.front()),
                    [self = shared_from_this()](error_code error, size_t) {
                      if (self->closed_) return;
                      if (error) return self->Fail();
                      self->waiting_.pop_front();
                      if (!self->waiting_.empty()) self->Write();
                    });
}

void NetworkClient::Read() {
  asio::async_read_until(socket_, asio::dynamic_buffer(read_, kLargestFrame), delim,
                         [self = shared_from_this()](error_code error, size_t size) {
                           if (self->closed_) return;
                           if (error) return self->Fail();
                           // The read may bring more than one frame. Of "ab`cd" size is 3: the
                           // frame is "ab", and "cd" stays for the next read.
                           std::string frame = self->read_.substr(0, size - 1);
                           self->read_.erase(0, size);
                           self->listener_.OnSocketText(*self, frame);
                           // The listener may have closed the connection while handling the frame.
                           if (!self->closed_) self->Read();
                         });
}

void NetworkClient::Fail() {
  open_ = false;
  listener_.OnSocketFailed(*this);
}

void NetworkClient::Close() {
  // Set before the socket closes: pending handlers then run with an error, see this and return
  // without reporting a failure.
  closed_ = true;
  open_ = false;
  error_code ignored;
  socket_.close(ignored);
}

}  // namespace game
