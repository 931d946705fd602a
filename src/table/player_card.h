#pragma once

#include "social/profile_modal_data.h"

namespace rules {
class PlayerData;
}
namespace wire {
struct PlayerStat;
}

namespace game {

// The profile card of somebody at the table.
ProfileModalData CardOf(const wire::PlayerStat& stat, const rules::PlayerData& player);

}  // namespace game
