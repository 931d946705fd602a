#pragma once

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace game {

// Runs what happens on sockets, on the thread that polls it.
class SocketLoop {
 public:
  using Addresses = std::vector<boost::asio::ip::tcp::endpoint>;

  SocketLoop();
  // Gives up all sockets.
  ~SocketLoop();

  boost::asio::io_context& Context() { return context_; }
  // What is due, but no longer than a part of a frame: a flood of messages must not stop the game.
  void Poll();
  // The addresses of a host; none when it is unknown. The loop never waits for a slow name server.
  void LookUp(const std::string& host, int port, std::function<void(const Addresses&)> done);

 private:
  // Through it the look-ups find back, as long as there is a loop.
  struct Door;

  boost::asio::io_context context_;
  const std::shared_ptr<Door> door_;
};

}  // namespace game
