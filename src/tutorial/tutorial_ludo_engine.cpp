/*
 * Feeds the Ludo rules from a fixed queue of dice and raises "tut_set_info_text" for the rolls and
 * moves made. With 6 and 3 queued the cues are "6", then "3" and "0", and an empty text for each
 * move made.
 */
#include "tutorial/tutorial_ludo_engine.h"

#include <algorithm>
#include <string>

#include "foundation/event_manager.h"

namespace game {

using rules::ActiveTokens;
using rules::PlayerData;

TutorialLudoEngine::TutorialLudoEngine(rules::TableContext& table)
    : LudoEngine(table, rules::RoomType::Classic, 2) {}

std::vector<int> TutorialLudoEngine::DiceClicked(int index, int numDices) {
  if (spec1PreDefinedDices_.empty()) return {};
  // Read before the base class rolls, because the roll takes the value off the queue.
  Raise("tut_set_info_text", std::to_string(spec1PreDefinedDices_.front()));
  auto rolled = LudoEngine::DiceClicked(index, numDices);
  if (spec1PreDefinedDices_.empty()) Raise("tut_set_info_text", "0");
  return rolled;
}

// Needs a queue that is not empty; DiceClicked returns early once it is.
wire::List<int32_t> TutorialLudoEngine::DrawLocalDices(const PlayerData&) {
  int value = spec1PreDefinedDices_.front();
  spec1PreDefinedDices_.pop_front();
  return {value};
}

bool TutorialLudoEngine::MoveToken(int index, int tokenIndex, int num, int start) {
  bool isMade = LudoEngine::MoveToken(index, tokenIndex, num, start);
  if (isMade) Raise("tut_set_info_text", "");
  return isMade;
}

ActiveTokens TutorialLudoEngine::GetActiveTokens(PlayerData& player) const {
  ActiveTokens active = LudoEngine::GetActiveTokens(player);
  if (std::ranges::find(player.rolledDices, 6) == player.rolledDices.end()) return active;
  ActiveTokens atHome;
  for (const auto& candidate : active) {
    if (player.GetToken(candidate.tokenIndex)->state == rules::TokenState::Home) {
      atHome.push_back(candidate);
    }
  }
  // A six with no movable token at home leaves the usual choice, not an empty one.
  return atHome.empty() ? active : atHome;
}

}  // namespace game
