#pragma once

#include <string_view>

#include "foundation/moment.h"

namespace game {

// What comes from outside and matters to all folders above.

// A push message waits with MobileServicesManager, and there is somebody to see it.
inline constinit Moment<> pushMessageWaits;
// A link has opened the application. It carries this text of another player.
inline constinit Moment<std::string_view> shareTextOpened;

}  // namespace game
