#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <tuple>

#include "wire/economy/chest.h"

namespace game {

class UserData;

// What a player has of all that chests hold. When the list of a chest's contents gets lost with the
// connection, two of these tell what was inside.
class Belongings {
 public:
  static Belongings Of(const UserData& player);

  // What there is more of than before.
  wire::List<wire::ChestRewardData> Since(const Belongings& before) const;

 private:
  // The kind; for a dice also which one, and the face.
  using Thing = std::tuple<wire::GameCurrencyType, std::string, int>;
  std::map<Thing, int64_t> counts_;
};

}  // namespace game
