#pragma once

#include <concepts>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

#include "server/players.h"
#include "wire/account/login.h"
#include "wire/json.h"
#include "wire/message.h"

namespace server {

class Server;

// One client that is connected.
class Session {
 public:
  explicit Session(Server& server) : server(server) {}
  virtual ~Session() = default;

  Server& server;
  // What the client said about itself when it connected.
  wire::RouterJoin join;
  bool joined = false;
  // None before the login.
  Player* player = nullptr;
  // Lines of the club's feed that came since the client read a page of it.
  static constexpr int kNoFeed = -1;
  int clubLines = kNoFeed;
  // Offers among those that came since it read the newest page. Clients count them like talk.
  int clubOffers = 0;
  // After a break the client sends its last lines again, in their order. Those that had come are
  // looked for from here on in lastLines; -1 when there are no more.
  int nextRepeat = 0;
  // The newest line of friends that the client fetched and has not confirmed.
  wire::Text lastFetchedChat;

  // The player who is logged in. Without one the message ends here.
  Player& Me() {
    if (!player) throw std::runtime_error("nobody is logged in");
    return *player;
  }

  // A message with a payload: Send("us", "USA", wire::UseSpinAck{.gems = 20}).
  template <class Payload>
  void Send(std::string_view router, std::string_view code, Payload payload) {
    wire::Message<Payload> message;
    message.Payload = std::move(payload);
    SendMessage(router, code, std::move(message));
  }
  // A message that has members of its own, or none.
  template <std::derived_from<wire::YRMessage> Message>
  void SendMessage(std::string_view router, std::string_view code, Message message) {
    message.RouterHeader = router;
    message.PayloadURI = code;
    SendText(wire::ToJson(message));
  }
  virtual void SendText(std::string_view json) = 0;
  // After what was sent.
  virtual void Close() = 0;
};

}  // namespace server
