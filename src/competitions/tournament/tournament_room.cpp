/*
 * Drives one qualifier card of the bracket. Clear resets the card and its seats; once SetDecided
 * has set isDecided_, the versus sign stays hidden whatever ToggleSpectate is told.
 */
#include "competitions/tournament/tournament_room.h"

#include "engine/component_type.h"
#include "engine/tween.h"
#include "play/board/seat_look.h"

namespace game {
namespace {

const Components<TournamentRoom> components;

constexpr float kOpenWay = 0.3f;

}  // namespace

void TournamentRoom::Initialize(int room) {
  // The colour is looked up without a mask here, so the room must be a valid index into
  // kSeatColors.
  arrow->SetSprite("Sprites/competitions/up_" + std::string(kSeatColors[room]));
  for (auto& seat : seats) seat->SetColor(room);
}

void TournamentRoom::Clear() {
  base->SetSprite("Sprites/look/card_violet_deep");
  arrow->SetAlpha(kOpenWay);
  isDecided_ = false;
  for (auto& seat : seats) seat->Clear(true);
}

void TournamentRoom::SetOwn() { base->SetSprite("Sprites/look/card_gold"); }

void TournamentRoom::ToggleSpectate(bool shown) {
  spectateBtn->SetActive(shown);
  versus->SetActive(!shown && !isDecided_);
}

void TournamentRoom::SetDecided(float seconds) {
  isDecided_ = true;
  versus->SetActive(false);
  Fade(*arrow, 1, seconds);
}

void TournamentRoom::OnSpectate() {
  if (onSpectate) onSpectate();
}

}  // namespace game
