#pragma once

#include <boost/asio/ip/tcp.hpp>
#include <functional>
#include <memory>

#include "server/session.h"

namespace server {

// The WebSocket of one client. It lives as long as something is on its way.
class Connection : public Session, public std::enable_shared_from_this<Connection> {
 public:
  using Closed = std::function<void(Connection& connection)>;
  static std::shared_ptr<Connection> Make(Server& server, boost::asio::ip::tcp::socket socket,
                                          Closed closed);

  virtual void Open() = 0;

 protected:
  using Session::Session;
};

}  // namespace server
