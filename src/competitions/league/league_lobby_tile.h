#pragma once

#include <string>

#include "competitions/league/league_progress.h"
#include "engine/binding.h"
#include "lobby/lobby_tile.h"

namespace game {

// The league in the lobby's carousel. After a game that won coins it shows how far they brought the
// player on the track of gifts.
class LeagueLobbyTile : public LobbyTile {
 public:
  void Initialize(bool isLocked) override;
  void OpenLeague();
  bool CanShowAnimation() const;
  void Animate();

  void OnCreated() override;
  void OnUpdate() override;

 private:
  void LocChange();
  std::string WithLevel(const char* tag) const;

  Ref<Image> icon;
  Ref<Label> rank, timer, info;
  Ref<Object> timerObj, rankText;
  Ref<LeagueProgress> leagueProgress;
  Vec2 activePos, inactivePos;  // of the track
  bool isLocked_ = false;

 public:
  static constexpr auto scene =
      Scene(Needs<&LeagueLobbyTile::icon>, Needs<&LeagueLobbyTile::rank>,
            Needs<&LeagueLobbyTile::timer>, Needs<&LeagueLobbyTile::info>,
            Needs<&LeagueLobbyTile::timerObj>, Needs<&LeagueLobbyTile::rankText>,
            Needs<&LeagueLobbyTile::leagueProgress>, Setting<&LeagueLobbyTile::activePos>,
            Setting<&LeagueLobbyTile::inactivePos>, Tap<&LeagueLobbyTile::OpenLeague>);
};

}  // namespace game
