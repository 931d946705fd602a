/*
 * Shows places 1 to 3 as a medal picture and other places as a number with a laurel, hiding
 * whichever of the two isn't used.
 */
#include "competitions/place_badge.h"

#include <string>

#include "engine/component_type.h"

namespace game {
namespace {

const Components<PlaceBadge> components;

}  // namespace

void PlaceBadge::Show(int place) {
  bool hasMedal = place >= 1 && place <= 3;
  if (hasMedal) medal->SetSprite("Sprites/look/medal_" + std::to_string(place));
  medal->Owner().SetActive(hasMedal);
  laurel->SetActive(!hasMedal);
  rank->Owner().SetActive(!hasMedal);
  rank->SetText(std::to_string(place));
}

}  // namespace game
