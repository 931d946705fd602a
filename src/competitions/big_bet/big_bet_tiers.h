#pragma once

#include "wire/competitions/big_bet.h"

// How the tiers of the big bet stand. A tier opens, ends, and is over then.
namespace game {

inline bool HasStarted(const wire::BigBetInfo& tier) {
  return tier.time && tier.time->startDuration == 0;
}
inline bool IsOver(const wire::BigBetInfo& tier) {
  return !tier.time || tier.time->playDuration == 0;
}
inline bool IsOpen(const wire::BigBetInfo& tier) { return HasStarted(tier) && !IsOver(tier); }

// What the winner gets.
inline int64_t WinOf(const wire::BigBetInfo& tier) {
  return int64_t{tier.roomCost} * (tier.gameMode == wire::GameMode::FourPlayer ? 3 : 2);
}

}  // namespace game
