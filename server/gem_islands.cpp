/*
 * Sells gem islands and pays out what they yield. No timer runs for this: the player keeps a fill
 * count and the time up to which it is right, and `MineGems` catches up whenever somebody needs
 * the number. That is why showing, buying and claiming all call it before they use the count or
 * change the islands.
 */
#include "server/gem_islands.h"

#include <algorithm>

#include "server/built_in.h"
#include "server/handlers.h"
#include "server/server.h"
#include "wire/economy/gem_island.h"

namespace server {
namespace {

// Read on the first call and kept until the program ends, so the pointers that `FindCost` returns
// into it stay valid.
const wire::GemIslandConfig& Config() {
  static const auto config = BuiltIn<wire::GemIslandConfig>("Config/gem_island_config");
  return config;
}

// None for an island that is not on sale.
const wire::IslandCost* FindCost(const wire::Text& island) {
  const auto* found = Config().islands.Get(island);
  return found ? found->get() : nullptr;
}

// In gems a minute. The tools that an island cost work there.
float YieldOf(const wire::IslandCost& cost) {
  constexpr float kMinutesADay = 1440;
  // The rate of level 1; a tool without that level adds nothing.
  auto rate = [](const auto& levels) {
    const auto* first = levels.Get(1);
    return first && *first ? (*first)->rate : 0;
  };
  const wire::GemIslandConfig& config = Config();
  float yield = static_cast<float>(cost.miners) * rate(config.miners) +
                static_cast<float>(cost.shovels) * rate(config.shovels) +
                static_cast<float>(cost.pickaxes) * rate(config.pickaxes);
  // With 2 miners at 0.01 and a shovel at 0.02 the tools yield 0.04. A minimum of 72 gems a day is
  // 0.05 a minute, so 0.05 counts.
  return std::max(yield, config.minGemsPerDay / kMinutesADay);
}

void SendIslands(Session& session, std::string_view code, int errorCode = 0) {
  Player& me = session.Me();
  MineGems(session.server.clock, me);
  wire::GemIslandData islands{.fillCount = me.user.gemIslandFillCount,
                              .fillRate = me.user.gemIslandFillRate,
                              .maxGemMiningCap = me.user.maxGemMiningCap};
  islands.AllIslandData = wire::OrderedMap<wire::Text, wire::Box<wire::IslandData>>::Empty();
  for (const wire::Text& name : me.islands) islands.AllIslandData[name] = wire::IslandData();
  session.Send("us", code,
               wire::GemIslandDataAck{.errorCode = errorCode,
                                      .gemIslandData = islands,
                                      .coins = static_cast<int32_t>(me.user.coins),
                                      .shovels = me.user.shovels,
                                      .miners = me.user.miners,
                                      .pickaxes = me.user.pickaxes});
}

void ShowIslands(Session& session) { SendIslands(session, "GIDA"); }

void BuyIsland(Session& session, const wire::BuyGemIsland& wanted) {
  Player& me = session.Me();
  const wire::IslandCost* price = FindCost(wanted.islandName);
  wire::UserPayload& user = me.user;
  // An unknown island, one already owned or too little of anything refuses the sale before
  // something is taken. The missing price must be tested first, as the rest reads it.
  if (!price || std::ranges::count(me.islands, wanted.islandName) > 0 ||
      user.coins < price->coins || user.shovels < price->shovels || user.miners < price->miners ||
      user.pickaxes < price->pickaxes) {
    return SendIslands(session, "BGIA", 1);
  }
  // Settles the time until now at the old rate. If the island were added first, it would also
  // yield for the time before it was bought.
  MineGems(session.server.clock, me);
  user.coins -= price->coins;
  user.shovels -= price->shovels;
  user.miners -= price->miners;
  user.pickaxes -= price->pickaxes;
  me.islands.push_back(wanted.islandName);
  SendIslands(session, "BGIA");
}

void ClaimGems(Session& session) {
  MineGems(session.server.clock, session.Me());
  wire::UserPayload& user = session.Me().user;
  // Only whole gems are paid and the fraction stays: 7.8 gives 7 and leaves 0.8.
  int gems = static_cast<int>(user.gemIslandFillCount);
  user.gems += gems;
  user.gemIslandFillCount -= static_cast<float>(gems);
  session.Send("us", "CIGA",
               wire::ClaimIslandGemsAck{.gems = static_cast<int32_t>(user.gems),
                                        .gemIslandFillCount = user.gemIslandFillCount});
}

const Handlers gemIslands = {
    {"us", "GID", Decoded<ShowIslands>},
    {"us", "BGI", Decoded<BuyIsland>},
    {"us", "CIG", Decoded<ClaimGems>},
};

}  // namespace

void MineGems(const Clock& clock, Player& player) {
  wire::UserPayload& user = player.user;
  float rate = 0;
  for (const wire::Text& island : player.islands) {
    // An island without a price in the configuration yields nothing.
    if (const wire::IslandCost* cost = FindCost(island)) rate += YieldOf(*cost);
  }
  int64_t now = clock.UnixSeconds();
  // The first call only starts the count, and a clock that has gone back adds nothing.
  if (player.minedUntil > 0 && now > player.minedUntil) {
    // Seconds to minutes: 0.05 a minute over 3,600 seconds makes 3 gems.
    float mined = rate * static_cast<float>(now - player.minedUntil) / 60;
    user.gemIslandFillCount =
        std::min(user.gemIslandFillCount + mined, static_cast<float>(user.maxGemMiningCap));
  }
  // Moves on even when the cap cut the yield, so time spent at the cap is lost.
  player.minedUntil = now;
  user.gemIslandFillRate = rate;
}

}  // namespace server
