#pragma once

#include <string>

namespace game {

// Opens the chat with a friend or buddy; nothing happens for anybody else.
void OpenChatWith(const std::string& fbid);

}  // namespace game
