#pragma once

#include <functional>
#include <vector>

#include "competitions/tournament/tournament_seat.h"

namespace game {

// A qualifier on the bracket: two players, and later the way of one of them to the final.
class TournamentRoom : public Component {
 public:
  std::function<void()> onSpectate;

  void Initialize(int room);
  void Clear();
  // Highlights the room that the player plays in.
  void SetOwn();
  // While it can't be watched, the two just stand against each other.
  void ToggleSpectate(bool shown);
  void SetDecided(float seconds);
  void OnSpectate();

  std::vector<Ref<TournamentSeat>> seats;

 private:
  Ref<Image> base, arrow;
  Ref<Object> spectateBtn, versus;
  bool isDecided_ = false;

 public:
  static constexpr auto scene =
      Scene(Needs<&TournamentRoom::seats>, Needs<&TournamentRoom::base>,
            Needs<&TournamentRoom::arrow>, Needs<&TournamentRoom::spectateBtn>,
            Needs<&TournamentRoom::versus>, Tap<&TournamentRoom::OnSpectate>);
};

}  // namespace game
