/*
 * Keeps a token's state in step with its square, and moves a pair by passing the leading token's
 * position on to the carried one.
 */
#include "rules/token_data.h"

namespace rules {
namespace {

TokenState StateAt(int position, int goalEnd) {
  if (position == 0) return TokenState::Home;
  return position == goalEnd ? TokenState::Goal : TokenState::Out;
}

}  // namespace

void TokenData::Init(int seat, int goalEnd, const TokenInfo& info) {
  index = info.id;
  playerIndex = seat;
  position = info.position;
  state = StateAt(position, goalEnd);
  doubled = info.doubled;
  // A token that arrives doubled counts as carried until SetPartner gives it a link.
  partner = nullptr;
}

void TokenData::SetPosition(int square, int goalEnd) {
  position = square;
  state = StateAt(square, goalEnd);
  // The carried token must hold no link back, or these calls would never end.
  if (doubled && partner) partner->SetPosition(square, goalEnd);
}

void TokenData::SetPartner(TokenData& carried) {
  partner = &carried;
  doubled = carried.doubled = true;
}

void TokenData::RemovePartner() {
  doubled = false;
  if (partner) partner->doubled = false;
  partner = nullptr;
}

}  // namespace rules
