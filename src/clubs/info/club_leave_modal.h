#pragma once

#include "engine/label.h"
#include "foundation/base_modal.h"
#include "foundation/follows_player.h"

namespace game {

// Asks whether the player really wants to leave the club, and says what becomes of their points.
class ClubLeaveModal : public BaseModal, public FollowsPlayer {
 public:
  void Initialize();
  void OnClickLeave();
  void OnClickMoreInfo();

 private:
  Ref<Label> message, points;
  Ref<Object> pointsLine;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ClubLeaveModal::message>, Needs<&ClubLeaveModal::points>,
            Needs<&ClubLeaveModal::pointsLine>, Tap<&ClubLeaveModal::OnClickLeave>,
            Tap<&ClubLeaveModal::OnClickMoreInfo>);
};

}  // namespace game
