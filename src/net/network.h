#pragma once

#include <functional>
#include <string_view>
#include <utility>

#include "net/handler_slot.h"
#include "wire/json.h"
#include "wire/message.h"

namespace wire {
struct RoomCheckAck;
struct RoomJoinAck;
}  // namespace wire

namespace game {

class Transport;

// The one place through which the game talks to its server. It hands every message that arrives to
// the manager of its router.
class Network {
 public:
  static void Connect();
  // The server has let us in.
  static bool IsConnected();
  // The account is used on another device: nothing connects this one again.
  static bool IsKicked();
  // Closes the connection, also from inside a message's handler.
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

  // --- What screens and managers wait for ---
  // The answer to the question whether a game still runs; without handlers the table gets it.
  static HandlerSlot<const wire::RoomCheckAck&> RoomCheckAckHandler;
  // The same for joining a game.
  static HandlerSlot<const wire::RoomJoinAck&> RoomJoinAckHandler;
  // The server has let us in, and messages pass. The player is asked for only afterwards.
  static HandlerSlot<> RouterJoinAckHandler;
  // The connection is lost: whether it had gone silent, and the number of the next attempt.
  static HandlerSlot<bool, int> ReconnectHandler;

  // --- For the transports ---
  static void JoinRouter();
  static void OnReconnect(bool hbMissed, int attempt);
  // One message: its envelope, and all of its text.
  static void Data(const wire::YRMessage& message, std::string_view data);

  // Which transport is used. Connect chooses the WebSocket.
  static inline bool UseSocketTransport = false;
  static inline bool UseWebSocket = false;

  // A stand-in for the server: while set, it gets every message and counts as connected.
  static std::function<void(std::string_view json)> standIn;

 private:
  // None while the application quits.
  static Transport* TheTransport();
  static void SendText(std::string_view json, bool joinPacket);
};

}  // namespace game
