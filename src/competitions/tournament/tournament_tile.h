#pragma once

#include "competitions/events_part.h"
#include "engine/binding.h"

namespace game {

using namespace engine;

// The tournament on the events page.
class TournamentTile : public EventsPart {
 public:
  void Initialize(bool forceFetch) override;
  void OnClickBtn();

  void OnEnabled() override { Initialize(false); }

 private:
  Ref<Object> tile;

 public:
  static constexpr auto scene =
      Scene(Needs<&TournamentTile::tile>, Tap<&TournamentTile::OnClickBtn>);
};

// The panel from which a tournament is started. Does nothing while there are no tournaments.
void OpenTournamentStart();

}  // namespace game
