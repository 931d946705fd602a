#pragma once

#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/websocket/stream.hpp>
#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "server/session.h"

namespace server {

// The WebSocket of one client. It lives as long as something is on its way.
class Connection final : public Session, public std::enable_shared_from_this<Connection> {
 public:
  using Closed = std::function<void(Connection& connection)>;
  Connection(Server& server, boost::asio::ip::tcp::socket socket, Closed closed);

  void Open();
  void SendText(std::string_view json) override;
  void Close() override;

 private:
  void Read();
  void Write();
  void SayGoodbye();

  static constexpr bool kCompresses = false;
  boost::beast::websocket::stream<boost::beast::tcp_stream, kCompresses> stream_;
  const Closed closed_;
  boost::beast::flat_buffer read_;
  std::deque<std::string> waiting_;
  size_t waitingBytes_ = 0;
  bool open_ = false;
  bool closing_ = false;
};

}  // namespace server
