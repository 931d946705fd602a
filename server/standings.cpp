/*
 * Looks up the prize that belongs to a rank and books it to a player's balances.
 */
#include "server/standings.h"

#include "server/players.h"

namespace server {

wire::List<wire::Box<wire::RankReward>> PrizeOf(
    const wire::List<wire::Box<wire::EventReward>>& bands, int rank) {
  auto prizes = wire::ExpandBands(bands);
  // Ranks count from 1 and the list from 0, so rank 3 is at index 2. Rank 0 has to be refused
  // before the subtraction.
  if (rank < 1 || static_cast<size_t>(rank) > prizes.size()) return {};
  return prizes[static_cast<size_t>(rank) - 1];
}

void Credit(const Clock& clock, Player& player,
            const wire::List<wire::Box<wire::RankReward>>& prize, int times) {
  wire::UserPayload& user = player.user;
  for (const auto& item : prize) {
    // With times at -1 the count is negative, so the additions below take the prize back.
    int64_t count = times * item->count;
    switch (item->type) {
      case wire::GameCurrencyType::Gold:
        user.coins += count;
        break;
      case wire::GameCurrencyType::Gem:
        user.gems += count;
        break;
      case wire::GameCurrencyType::Boost:
        player.Boost(clock, count);
        break;
      case wire::GameCurrencyType::KillChestBooster:
        user.killBoosterLeft += static_cast<int32_t>(count);
        break;
      default:
        break;
    }
  }
}

}  // namespace server
