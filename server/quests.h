#pragma once

namespace server {

class Clock;
struct Player;
class Session;

// A new quest for the day. The second one is harder and stays until it is done, or for a week.
void RenewQuests(const Clock& clock, Player& player);
// Pays for the quests that are done, and for a new level.
void RewardQuests(Session& session);

}  // namespace server
