#pragma once

#include "wire/economy/reward_config.h"
#include "wire/types.h"

namespace server {

// The versions of the documents that the server offers, by wire::ConfigType. Clients ask for those
// that they don't have.
const wire::OrderedMap<int32_t, int32_t>& DocumentVersions();

// Clients have no spin wheel of their own.
wire::SpinConfig SpinWheel();

}  // namespace server
