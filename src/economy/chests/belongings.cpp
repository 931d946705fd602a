/*
 * Counts what a player owns and finds what has been added between two such counts. Of takes the
 * snapshot, and Since compares it with an earlier one.
 */
#include "economy/chests/belongings.h"

#include "account/user_data.h"
#include "wire/economy/dice_value.h"

namespace game {

Belongings Belongings::Of(const UserData& player) {
  using Type = wire::GameCurrencyType;
  Belongings all;
  all.counts_ = {{{Type::Gold, "", 0}, player.gold},
                 {{Type::Gem, "", 0}, player.gems},
                 {{Type::Miner, "", 0}, player.miners},
                 {{Type::Shovel, "", 0}, player.shovels},
                 {{Type::Pickaxe, "", 0}, player.pickaxes}};
  for (const auto& [dice, packed] : player.myDices) {
    for (int face = 1; face <= wire::DiceValue::kFaces; ++face) {
      // Each face gets its own entry, also with no copies.
      all.counts_[{Type::ItemDice, dice, face}] = wire::DiceValue(packed).Copies(face);
    }
  }
  return all;
}

wire::List<wire::ChestRewardData> Belongings::Since(const Belongings& before) const {
  auto added = wire::List<wire::ChestRewardData>::Empty();
  for (const auto& [thing, count] : counts_) {
    auto old = before.counts_.find(thing);
    // What the earlier snapshot lacks counts as 0: gold going from 100 to 120 gives 20, and spent
    // gold gives a negative number that is skipped.
    int64_t more = count - (old == before.counts_.end() ? 0 : old->second);
    if (more <= 0) continue;
    const auto& [type, dice, face] = thing;
    added.push_back(
        {.diceId = dice, .type = type, .count = static_cast<int32_t>(more), .faceId = face});
  }
  return added;
}

}  // namespace game
