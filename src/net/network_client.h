#pragma once

#include <boost/asio/ip/tcp.hpp>
#include <deque>
#include <memory>
#include <string>

#include "net/server_socket.h"

namespace game {

class SocketLoop;

// A plain TCP connection. A frame is text that ends with a backtick. The loop and the listener
// outlive it.
class NetworkClient final : public ServerSocket,
                            public std::enable_shared_from_this<NetworkClient> {
 public:
  static constexpr char delim = '`';
  // A longer frame is a failure.
  static constexpr size_t kLargestFrame = 65'535;

  NetworkClient(SocketLoop& loop, boost::asio::ip::tcp::endpoint address, Listener& listener);

  void Open() override;
  bool IsOpen() const override { return open_; }
  void Send(std::string_view text) override;
  // Some of what was sent has not left yet.
  bool IsSendInProgress() const { return !waiting_.empty(); }
  void Close() override;

 private:
  void Read();
  void Write();
  void Fail();

  boost::asio::ip::tcp::socket socket_;
  const boost::asio::ip::tcp::endpoint address_;
  Listener& listener_;
  std::string read_;
  std::deque<std::string> waiting_;
  bool open_ = false;
  bool closed_ = false;
};

}  // namespace game
