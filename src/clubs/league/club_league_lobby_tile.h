/*
 * Declares a lobby tile whose lock is handed in by Initialize and then steers both the status and
 * what a tap does.
 */
#pragma once

#include <string>

#include "clubs/league/club_league_badge.h"
#include "lobby/lobby_tile.h"

namespace game {

// The club league in the lobby's carousel.
class ClubLeagueLobbyTile : public LobbyTile {
 public:
  void Initialize(bool isLocked) override;
  void OpenLeaguePage();

  void OnCreated() override;
  void OnDisabled() override;

 private:
  void UpdateStatus();
  void UpdateTimeLeft();

  Ref<ClubLeagueBadge> league;
  Ref<Label> rank, timerText, info;
  // UpdateStatus shows exactly one of them; active needs an unlocked tile, a club and a tier other
  // than None.
  Ref<Object> active, locked;
  bool isLocked_ = false;

 public:
  static constexpr auto scene =
      Scene(Needs<&ClubLeagueLobbyTile::league>, Needs<&ClubLeagueLobbyTile::rank>,
            Needs<&ClubLeagueLobbyTile::timerText>, Needs<&ClubLeagueLobbyTile::info>,
            Needs<&ClubLeagueLobbyTile::active>, Needs<&ClubLeagueLobbyTile::locked>,
            Tap<&ClubLeagueLobbyTile::OpenLeaguePage>);
};

}  // namespace game
