#pragma once

#include <cmath>

#include "engine/binding.h"
#include "engine/image.h"

namespace game {

using namespace engine;

// The team of a seat. Partners sit opposite each other.
class TeamHandler : public Component {
 public:
  void SetTeam(int index) {
    teamName->SetSprite(index % 2 == 0 ? "Sprites/play/team_a" : "Sprites/play/team_b");
    ToggleDiceShare(false);
    Owner().SetActive(true);
  }
  // The player has finished and rolls for the partner.
  void ToggleDiceShare(bool show) { diceSharing->SetActive(show); }
  // Beside the shield, which has the outer corner of the seat.
  void PlaceDiceShare(bool isRightSeat) {
    Vec2 place = diceSharing->LocalPosition();
    float beside = std::abs(place.x);
    diceSharing->SetLocalPosition({isRightSeat ? -beside : beside, place.y});
  }
  void Hide() { Owner().SetActive(false); }

 private:
  Ref<Image> teamName;
  Ref<Object> diceSharing;

 public:
  static constexpr auto scene =
      Scene(Needs<&TeamHandler::teamName>, Needs<&TeamHandler::diceSharing>);
};

}  // namespace game
