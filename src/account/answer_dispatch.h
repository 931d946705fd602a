#pragma once

#include <initializer_list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "account/user_data.h"
#include "wire/json.h"
#include "wire/message.h"

// How the answers of the routers "us" and "st" reach the game. Both routers share one table from
// payload code to handler, and each subject registers its own codes, in a file of its own:
//
//   namespace game {
//   namespace {
//
//   void OnSpinUsed(const wire::UseSpinAck& ack) {
//     UserData& player = CurrentUser();
//     player.gems = ack.gems;
//     Raise("hud-update");
//   }
//
//   const AnswerHandlers spinAnswers = {
//       {"USA", Decoded<OnSpinUsed>},
//   };
//
//   }  // namespace
//   }  // namespace game
//
// The argument says what is decoded:
//   const wire::UseSpinAck&          the payload; without one the handler is not called
//   wire::Box<wire::SpinConfig>      the payload, which may be null
//   const wire::LudoDiceFaceReward&  a record with a member `Payload` is the whole message
// Lists, maps, texts and numbers are payloads too.
//
// News that the server tells again when it never heard that they arrived count each time, but are
// shown only if NoteNews of "account/user_manager.h" says so.
//
// A handler that misses something it can't do without stops there, by Need or CurrentUser. What it
// did before stays done, and the next message is handled as usual.
namespace game {

// Something that a handler can't do without was not there.
struct MissingData : std::runtime_error {
  using runtime_error::runtime_error;
};

// What stands behind a Box or a pointer. Without it the handler ends here.
template <class T>
T& Need(const wire::Box<T>& box) {
  if (!box) throw MissingData("a record is missing");
  return *box;
}
template <class T>
T& Need(T* pointer) {
  if (!pointer) throw MissingData("something is missing");
  return *pointer;
}

struct AnswerHandler {
  std::string_view code;
  void (*handle)(std::string_view data);
};

// Registers handlers for as long as the program runs.
class AnswerHandlers {
 public:
  AnswerHandlers(std::initializer_list<AnswerHandler> handlers);

  // Hands a message to the handler of its code. An unknown code is ignored. Whatever goes wrong is
  // reported and ends there.
  static void Dispatch(std::string_view code, std::string_view data);
};

namespace answer_detail {

template <class Arg>
struct MessageOf {
  using type = wire::Message<Arg>;
};
template <class T>
struct MessageOf<wire::Box<T>> {
  using type = wire::Message<T>;
};
template <class Arg>
requires requires(Arg arg) { arg.Payload; }
struct MessageOf<Arg> {
  using type = Arg;
};

template <class Arg>
void Call(void (*handler)(Arg), std::string_view data) {
  using Wanted = std::remove_cvref_t<Arg>;
  typename MessageOf<Wanted>::type message;
  std::string error;
  if (!wire::FromJson(data, message, &error)) {
    // What the message holds is nobody's business.
    throw MissingData(error.substr(0, error.find(" value:")));
  }
  if constexpr (std::is_same_v<decltype(message), Wanted>) {
    handler(std::move(message));
  } else if constexpr (std::is_same_v<decltype(message.Payload), Wanted>) {
    handler(std::move(message.Payload));
  } else {
    handler(std::move(Need(message.Payload)));
  }
}

}  // namespace answer_detail

template <auto handler>
void Decoded(std::string_view data) {
  answer_detail::Call(handler, data);
}

}  // namespace game
