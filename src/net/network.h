#pragma once

#include <functional>
#include <string_view>
#include <utility>

#include "wire/json.h"
#include "wire/message.h"

namespace game {

// The one place through which the game talks to its server.
class Network {
 public:
  static void Connect();
  // The server has let us in.
  static bool IsConnected();
  // Closes the connection. It is gone only after the running message was handled.
  static void Reload();

  // Lost without a trace while the server has not let us in, unless this asks it to.
  template <class Message>
  static void SendMessageToRouter(const Message& message, bool joinPacket = false) {
    SendText(wire::ToJson(message), joinPacket);
  }
  // The same with an envelope around a payload: Send("us", "SP", wire::UseSpin{...}).
  template <class Payload>
  static void Send(std::string_view router, std::string_view code, Payload payload) {
    wire::Message<Payload> message;
    message.RouterHeader = router;
    message.PayloadURI = code;
    message.Payload = std::move(payload);
    SendMessageToRouter(message);
  }
  // An envelope without a payload.
  static void Send(std::string_view router, std::string_view code);

  // A stand-in for the server: while set, it gets every message and counts as connected.
  static inline std::function<void(std::string_view json)> standIn;

 private:
  static void SendText(std::string_view json, bool joinPacket);
};

}  // namespace game
