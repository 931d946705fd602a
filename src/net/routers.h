#pragma once

#include <initializer_list>
#include <string_view>

#include "wire/message.h"

namespace game {

// Who takes the messages of a router of the server. Each folder says so for its own, for as long as
// the program runs:
//
//   const Routers tableRouter = {{"ga", OnTable}};
struct Router {
  std::string_view header;
  // The envelope, and the whole text.
  void (*receive)(const wire::YRMessage& message, std::string_view data);
};

class Routers {
 public:
  Routers(std::initializer_list<Router> routers);
  // Messages of a router that nobody takes are ignored.
  static void Receive(const wire::YRMessage& message, std::string_view data);
};

}  // namespace game
