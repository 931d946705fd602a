#pragma once

#include <string_view>

namespace game {

// One attempt to reach the server, and the connection that comes of it. It carries frames of text.
class ServerSocket {
 public:
  // Whoever made the socket. Everything is told on the thread of the socket's loop.
  class Listener {
   public:
    virtual void OnSocketOpened(ServerSocket& socket) = 0;
    // At most once. A connection that the server closes in good order does not fail.
    virtual void OnSocketFailed(ServerSocket& socket) = 0;
    virtual void OnSocketText(ServerSocket& socket, std::string_view text) = 0;

   protected:
    ~Listener() = default;
  };

  ServerSocket() = default;
  ServerSocket(const ServerSocket&) = delete;
  ServerSocket& operator=(const ServerSocket&) = delete;
  virtual ~ServerSocket() = default;

  virtual void Open() = 0;
  virtual bool IsOpen() const = 0;
  // Frames leave in this order.
  virtual void Send(std::string_view text) = 0;
  // What was sent before still leaves. Nothing is told afterwards.
  virtual void Close() = 0;

  // Where it leads.
  int port = 0;
};

}  // namespace game
