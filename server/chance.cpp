/*
 * Hands out one random generator, seeded at its first use.
 */
#include "server/chance.h"

#include <random>

namespace server {

engine::Random& Chance() {
  static engine::Random chance(std::random_device{}());
  return chance;
}

}  // namespace server
