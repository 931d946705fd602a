/*
 * Formats the win amount in short form and the club points as plain digits; the points are written
 * even when their pill is then hidden.
 */
#include "play/start/game_prize.h"

#include <string>

#include "engine/component_type.h"
#include "foundation/number_formatter.h"

namespace game {
namespace {

const Components<GamePrize> components;

}  // namespace

void GamePrize::Show(int64_t amount, int points) {
  winAmount->SetText(NumberFormatter::ToSimpleK(double(amount)));
  clubPoints->SetText(std::to_string(points));
  clubPointsPill->SetActive(points != 0);
}

}  // namespace game
