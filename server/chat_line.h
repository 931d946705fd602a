#pragma once

#include <string>
#include <string_view>

#include "engine/characters.h"
#include "server/server.h"

namespace server {

// What somebody writes to others, without what no client lets people type.
inline std::string ChatLine(std::string_view text) {
  constexpr size_t kLongest = 500, kMostBytes = 4096;
  // A character that is cut in the middle goes.
  return engine::characters::Sound(engine::characters::First(text.substr(0, kMostBytes), kLongest));
}

// For a message that others hear: {"ga", "EM", Talk<Emoji>}. Whoever says more than anybody types
// would hold up their games, and is not heard.
template <void (*handle)(Session& session, std::string_view json)>
void Talk(Session& session, std::string_view json) {
  if (session.Me().talk.Allows(session.server.clock.Now())) handle(session, json);
}

}  // namespace server
