#pragma once

#include <vector>

#include "server/clock.h"
#include "server/clubs/clubs.h"
#include "server/season.h"
#include "wire/competitions/club_league.h"

namespace server {

class Session;

// The weeks of the club league. At the end of one, the clubs of players go up or down, and members
// who did enough for theirs win a prize.
class ClubLeague {
 public:
  // Ends the weeks that passed while no server ran.
  explicit ClubLeague(Server& server);

  // The one that runs now. Those before it have ended.
  Season Week();
  // The clubs that compete with this one in a week, the best first.
  std::vector<wire::ClubLeagueData> Group(const Club& club, const Season& week) const;

  // A player comes into a club, with the points that they took along from another one.
  void Admit(Club& club, Player& player);
  // A member goes. Their points stay with the club, unless it was a long stay.
  void Release(Club& club, const wire::MemberData& member);

  // Brings up to date what the player is told about the league when they log in.
  void Refresh(Player& player);
  // Once the client knows about a prize it adds it to what the player owns, and so does this.
  static void PayOut(Session& session);

 private:
  struct Result;
  void Watch();
  void EndWeeks(const Season& now);
  Result ResultOf(Club& club) const;
  void Settle(const Result& result) const;

  Server& server_;
  Timers timers_;
  int64_t week_ = 0;
};

}  // namespace server
