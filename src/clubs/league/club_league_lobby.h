#pragma once

#include "clubs/league/club_league_badge.h"

namespace game {

// The club league at the side of the home page: where the player's club plays, and for how long
// this week. Without a club there is none.
class ClubLeagueLobby : public Component {
 public:
  void OpenLeaguePage();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void UpdateStatus();
  void UpdateTimeLeft();

  Ref<ClubLeagueBadge> league;
  Ref<Label> timerText;

 public:
  static constexpr auto scene =
      Scene(Needs<&ClubLeagueLobby::league>, Needs<&ClubLeagueLobby::timerText>,
            Tap<&ClubLeagueLobby::OpenLeaguePage>);
};

}  // namespace game
