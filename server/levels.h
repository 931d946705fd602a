#pragma once

#include <cstdint>

// The levels that players reach by their experience. They count from 1.
namespace server {

// From this one on games fill the vault.
constexpr int kVaultLevel = 4;

int LevelAt(int64_t xp);
// The experience with which a level begins. What is beyond the last one is where that ends.
int32_t LevelStart(int level);

}  // namespace server
