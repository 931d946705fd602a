/*
 * Fills one player's place in the result. Show resets the seat for a player, after which
 * ShowPoints can replace rank and number with an event's points, and ShowExtras sets the club
 * points and ammo.
 */
#include "play/matching/result_seat.h"

#include "engine/component_type.h"
#include "foundation/locale_manager.h"
#include "play/board/seat_look.h"

namespace game {
namespace {

const Components<ResultSeat> components;

// Gold, silver, bronze; players without a rank keep the hall's colour.
const char* BorderColor(int rank) {
  // Every rank from 3 on is bronze, so a fourth place looks like a third; 0 falls through to
  // violet.
  return rank == 1 ? "#FFC83D" : rank == 2 ? "#CDD6E6" : rank >= 3 ? "#F0905E" : "violet";
}

}  // namespace

void ResultSeat::Show(const ResultPlayer& player) {
  Owner().SetActive(true);
  playerName->SetLangText(player.name);
  photo->SetAvatarId(player.avatarId, player.profilePicURL);
  mark->SetSprite(SeatSprite("mark", player.index));
  border->SetColor(NamedColor(BorderColor(player.rank)));
  crown->SetActive(player.hasWon);
  // The first place gets no rank label, and neither does rank 0.
  rank->SetActive(player.rank > 1);
  rankText->SetText(Localized("RANK") + " " + std::to_string(player.rank));
  value->SetNum(0);
}

void ResultSeat::ShowPoints(int eventPoints) {
  // Show may have switched the rank on, so this has to run after it.
  rank->SetActive(false);
  valueText->SetText(eventPoints == 1 ? Localized("POINTS_ONE")
                                      : Localized("POINTS", "VAL", std::to_string(eventPoints)));
}

void ResultSeat::ShowExtras(int points, bool showClub, int ammoCount, bool showAmmo) {
  cpContainer->SetActive(showClub);
  clubPoints->SetText(std::to_string(points));
  ammoContainer->SetActive(showAmmo);
  ammo->SetText(std::to_string(ammoCount));
}

}  // namespace game
