/*
 * Picks the name of a portrait by chance, either an animal's or one of six for the given sex.
 */
#include "server/portraits.h"

namespace server {
namespace {

constexpr int kMen[] = {1, 4, 7, 8, 10, 12};
constexpr int kWomen[] = {2, 3, 5, 6, 9, 11};
constexpr int kFirstAnimal = 13;
constexpr int kLast = 24;

}  // namespace

std::string AnyPortrait(engine::Random& chance, bool isWoman) {
  // The upper bound is excluded, hence the + 1.
  int portrait = chance.Int(kFirstAnimal, kLast + 1);
  if (chance.Int(0, 2) == 0) portrait = (isWoman ? kWomen : kMen)[chance.Int(0, 6)];
  return "avatar_" + std::to_string(portrait);
}

}  // namespace server
