#pragma once

namespace server {

class Clock;
struct Player;
class Session;

// Two new quests, when the day of the old ones is over.
void RenewQuests(const Clock& clock, Player& player);
// Pays for the quests that are done, and for a new level.
void RewardQuests(Session& session);

}  // namespace server
