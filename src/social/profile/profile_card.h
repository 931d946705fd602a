#pragma once

#include "social/profile_modal_data.h"

namespace rules {
class PlayerData;
}
namespace wire {
struct PlayerStat;
struct Profile;
}  // namespace wire

namespace game {

class UserData;

// The profile card of the player.
ProfileModalData CardOf(const UserData& player);
// Of somebody whom the server has told about.
ProfileModalData CardOf(const wire::Profile& profile);
// Of somebody at the table; there is no player before the game runs.
ProfileModalData CardOf(const wire::PlayerStat& stat, const rules::PlayerData* player);

}  // namespace game
