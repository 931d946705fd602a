#pragma once

namespace game {

// Acts on the push messages that wait. One that can't be used ends this, and those behind it wait
// for the next call.
void ProcessPushMessages();

}  // namespace game
