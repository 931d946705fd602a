#pragma once

#include <memory>
#include <string>

#include "net/server_socket.h"

namespace game {

class SocketLoop;

// A WebSocket to an address such as "ws://example.org:80/ws". The scheme can be left out, and the
// path, which then is "/ws". The loop and the listener outlive it.
std::shared_ptr<ServerSocket> MakeWebSocket(SocketLoop& loop, const std::string& address,
                                            ServerSocket::Listener& listener);

}  // namespace game
