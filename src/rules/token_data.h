#pragma once

#include "rules/records.h"

namespace rules {

// One token of a seat. Two tokens of a seat can stand as a pair: the leading one holds the link to
// the carried one, and both are marked doubled.
class TokenData {
 public:
  int index = 0;
  int playerIndex = 0;
  int position = 0;  // 0 is home; the goal's number depends on the game
  TokenState state = TokenState::Home;
  bool doubled = false;
  TokenData* partner = nullptr;

  void Init(int playerIndex, int goalEnd, const TokenInfo& info);
  // Moves the token, and the carried one with it.
  void SetPosition(int position, int goalEnd);
  void SetPartner(TokenData& partner);
  void RemovePartner();
  // Whether the token counts as a piece: a carried token does not.
  bool IsActive() const { return !doubled || partner; }
};

}  // namespace rules
