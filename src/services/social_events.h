#pragma once

#include <string>

#include "engine/phone.h"
#include "engine/phone/social_network.h"
#include "engine/world.h"

namespace game {

using namespace engine;

// Logs something that the player did with the social network. False, with nothing logged, while
// that is not in use.
inline bool LogSocialEvent(const std::string& name) {
  SocialNetwork& social = *ThePhone().social;
  if (!social.IsInitialized()) return false;
  social.LogEvent(name);
  return true;
}

}  // namespace game
