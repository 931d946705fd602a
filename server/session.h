#pragma once

#include <concepts>
#include <deque>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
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
  // Counts the connections in the order in which they were opened.
  int64_t number = 0;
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

  // What is told only once can get lost with the connection. So whoever marks it as told, or pays
  // what the client adds by itself, says here how to take that back, right after sending it. A
  // prize that the player has begun to use by then stays theirs. A sign of life follows; when the
  // client answers that, it has got everything before.
  void IfLost(std::function<void()> undo) {
    // A client that never answers must not fill the memory.
    constexpr size_t kMostUnanswered = 1'000;
    beats_.push_back(std::move(undo));
    SendMessage("hb", "", wire::YRMessage());
    if (beats_.size() > kMostUnanswered) Close();
  }
  // Forgets news that were just sent, unless they get lost. They are a field of the player.
  template <class News>
  void Forget(News& news) {
    if (!news) return;
    IfLost([&news, told = std::exchange(news, News())] {
      if constexpr (std::is_arithmetic_v<News>) {
        news += told;
      } else if (!news) {
        news = told;
      }
    });
  }
  void Beat() { IfLost(nullptr); }
  void OnBeatAnswered() {
    if (!beats_.empty()) beats_.pop_front();
  }
  // The player has left this connection: it has ended, they have come back on another one, or
  // somebody else has logged in. The last is undone first.
  void OnEnd() {
    for (auto beat = beats_.rbegin(); beat != beats_.rend(); ++beat) {
      if (auto undo = std::exchange(*beat, nullptr)) undo();
    }
  }

 private:
  // One for each sign of life that the client has not answered.
  std::deque<std::function<void()>> beats_;
};

}  // namespace server
