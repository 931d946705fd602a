/*
 * Runs WebSockets on a background thread behind plain functions and handles. Connect, Send and
 * Close only copy what they are given and post work, which the one Library does on its thread; the
 * notices are given there too. connections_ is touched by that thread alone while it runs, and so
 * needs no lock. Send and Close ignore a handle that is unknown or closed.
 */
#include "net/websockets.h"

#include <atomic>
#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/post.hpp>
#include <map>
#include <string>
#include <thread>

#include "net/socket_loop.h"
#include "net/web_socket.h"

namespace websockets {
namespace {

using game::ServerSocket;

struct Connection final : ServerSocket::Listener {
  Connection(SocketHandle handle, Notice opened, Notice closed, Notice failed, Received received)
      : handle(handle), opened(opened), closed(closed), failed(failed), received(received) {}

  const SocketHandle handle;
  const Notice opened, closed, failed;
  const Received received;
  std::shared_ptr<ServerSocket> socket;

  void OnSocketOpened(ServerSocket&) override { opened(handle); }
  void OnSocketFailed(ServerSocket&) override { failed(handle); }
  void OnSocketText(ServerSocket&, std::string_view text) override {
    received(handle, text.data(), static_cast<int>(text.size()));
  }
};

// The thread, and what only it touches.
class Library {
 public:
  ~Library() {
    // This ends run although work_ would hold it. The thread must be over before the members it
    // uses are destroyed.
    loop_.Context().stop();
    thread_.join();
  }

  template <class Work>
  void Post(Work work) {
    boost::asio::post(loop_.Context(), std::move(work));
  }
  void Open(const std::string& address, std::unique_ptr<Connection> connection) {
    // std::move is only a cast here, so the handle is read before the pointer is taken over.
    auto& kept = connections_[connection->handle] = std::move(connection);
    kept->socket = game::MakeWebSocket(loop_, address, *kept);
    kept->socket->Open();
  }
  void Send(SocketHandle handle, const std::string& bytes) {
    auto found = connections_.find(handle);
    if (found != connections_.end()) found->second->socket->Send(bytes);
  }
  void Close(SocketHandle handle) {
    // Taken out first, so that a second Close finds nothing and closed is told once. The
    // Connection ends with this call, although the socket may still be saying goodbye: after Close
    // it no longer uses its listener.
    auto found = connections_.extract(handle);
    if (!found) return;
    found.mapped()->socket->Close();
    found.mapped()->closed(handle);
  }

 private:
  // Connections go first: they know the loop.
  game::SocketLoop loop_;
  std::map<SocketHandle, std::unique_ptr<Connection>> connections_;
  // Keeps run from returning while no socket has anything to do.
  boost::asio::executor_work_guard<boost::asio::io_context::executor_type> work_ =
      boost::asio::make_work_guard(loop_.Context());
  // Declared last, so that the thread starts when the other members are ready.
  std::thread thread_{[this] { loop_.Context().run(); }};
};

Library& TheLibrary() {
  static Library library;
  return library;
}

}  // namespace

SocketHandle Connect(const char* address, Notice opened, Notice closed, Notice failed,
                     Received received) {
  // Handles count up from 1. It is atomic, so that threads connecting at once get different ones.
  static std::atomic<SocketHandle> last = 0;
  SocketHandle handle = ++last;
  auto connection = std::make_unique<Connection>(handle, opened, closed, failed, received);
  TheLibrary().Post([address = std::string(address), connection = std::move(connection)]() mutable {
    TheLibrary().Open(address, std::move(connection));
  });
  return handle;
}

void Send(SocketHandle handle, const char* bytes, int length) {
  TheLibrary().Post([handle, text = std::string(bytes, static_cast<size_t>(length))] {
    TheLibrary().Send(handle, text);
  });
}

void Close(SocketHandle handle) {
  TheLibrary().Post([handle] { TheLibrary().Close(handle); });
}

}  // namespace websockets
