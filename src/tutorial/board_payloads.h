#pragma once

#include "foundation/event_data.h"
#include "rules/moves.h"

// What the lessons' board tells its screen over the bus.
namespace game {

// "tut_token_move"
struct EventTokenMove {
  int index = 0;  // the seat
  rules::TokenData* token = nullptr;
  rules::TokenData* partner = nullptr;  // the token's partner before the move
  rules::TokenList killed;
  int num = 0;
  int start = 0;
  rules::Path positions;
  int arrowEnd = 0;  // -1 without an arrow
};

// "tut_activate_tokens"
struct EventActivateTokens {
  int index = 0;
  rules::ActiveTokens activeTokens;
};

// "tut_enable_tokens"
struct EventEnableTokens {
  int index = 0;
  int tokenIndex = 0;
  rules::Moves moves;
};

// "tut_switch_turn"
struct EventSwitchTurn {
  int index = 0;
  int lastIndex = 0;
};

}  // namespace game
