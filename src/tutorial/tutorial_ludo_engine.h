#pragma once

#include <deque>

#include "rules/ludo/ludo_engine.h"

namespace game {

// Ludo with dice that are known beforehand, so that a player's first turn shows what matters: a
// six, then a three.
class TutorialLudoEngine : public rules::LudoEngine {
 public:
  explicit TutorialLudoEngine(rules::TableContext& table);

  // None once the script is over.
  std::vector<int> DiceClicked(int index, int numDices) override;
  // Raises "tut_set_info_text" for each move, as the roll does for its value.
  bool MoveToken(int index, int tokenIndex, int num, int start) override;

 protected:
  wire::List<int32_t> DrawLocalDices(const rules::PlayerData& player) override;
  // A six is for bringing a token out: those on the track wait until it is used.
  rules::ActiveTokens GetActiveTokens(rules::PlayerData& player) const override;

 private:
  std::deque<int> spec1PreDefinedDices_{6, 3};
};

}  // namespace game
