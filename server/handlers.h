#pragma once

#include <initializer_list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "server/session.h"

// How the server answers. Every subject has a file of its own, with one function for each message
// that it knows and a table that names them by router and payload code:
//
//   // server/spins.cpp
//   #include "server/handlers.h"
//   #include "wire/economy/spin.h"
//
//   namespace server {
//   namespace {
//
//   void UseSpin(Session& session, const wire::UseSpin& spin) {
//     wire::UserPayload& user = session.Me().user;
//     user.gems += 20;
//     session.Send("us", "USA", wire::UseSpinAck{.gems = user.gems});
//   }
//
//   const Handlers spins = {
//       {"us", "SP", Decoded<UseSpin>},
//   };
//
//   }  // namespace
//   }  // namespace server
//
// The second argument says what is decoded: the payload; or the whole message, for one that has
// members of its own; or nothing, when it is left out. Encrypted messages arrive in the clear.
//
// What is changed in the player is saved by itself; "players.h" says what a player is. Other
// clients and timers are found through `session.server`. What is told only once can get lost with
// the connection: `Session::IfLost` brings it back. What somebody gets who is away is kept in their
// `Player` until `ShowAccount` in login.cpp, as the dices from friends are.
namespace server {

struct Handler {
  std::string_view router;
  std::string_view code;
  void (*handle)(Session& session, std::string_view json);
};

// Registers handlers for as long as the program runs.
class Handlers {
 public:
  Handlers(std::initializer_list<Handler> handlers);

  // None for a message that the server does not know.
  static const Handler* Find(std::string_view router, std::string_view code);
  // By router and code.
  static std::vector<Handler> All();
};

namespace handler_detail {

template <class T>
T Read(std::string_view json) {
  T message;
  std::string error;
  if (!wire::FromJson(json, message, &error)) throw std::runtime_error(error);
  return message;
}

inline void Call(void (*handler)(Session&), Session& session, std::string_view) {
  handler(session);
}

template <class Arg>
void Call(void (*handler)(Session&, Arg), Session& session, std::string_view json) {
  using Wanted = std::remove_cvref_t<Arg>;
  if constexpr (std::is_base_of_v<wire::YRMessage, Wanted>) {
    handler(session, Read<Wanted>(json));
  } else {
    auto message = Read<wire::Message<Wanted>>(json);
    if constexpr (wire::Record<Wanted>) {
      if (!message.Payload) throw std::runtime_error("the payload is missing");
      handler(session, *message.Payload);
    } else {
      handler(session, message.Payload);
    }
  }
}

}  // namespace handler_detail

template <auto handler>
void Decoded(Session& session, std::string_view json) {
  handler_detail::Call(handler, session, json);
}

}  // namespace server
