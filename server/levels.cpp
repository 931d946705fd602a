/*
 * Converts between experience and levels by adding up what each level takes in the levelling
 * config.
 */
#include "server/levels.h"

#include <algorithm>

#include "server/built_in.h"
#include "wire/account/documents.h"

namespace server {
namespace {

const wire::List<wire::Level>& Levels() {
  static const auto levels = BuiltIn<wire::LevelConfig>("Config/levelling").levels;
  return levels;
}

}  // namespace

int LevelAt(int64_t xp) {
  int last = static_cast<int>(Levels().size());
  int level = 1;
  while (level < last && xp >= LevelStart(level + 1)) ++level;
  return level;
}

int32_t LevelStart(int level) {
  int32_t start = 0;
  // Nothing is added for level 1 or below. If the first two levels take 100 and 200, say, level 3
  // begins at 300.
  int passed = std::min(level - 1, static_cast<int>(Levels().size()));
  for (int i = 0; i < passed; ++i) start += Levels()[i].max;
  return start;
}

}  // namespace server
