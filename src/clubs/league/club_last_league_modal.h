/*
 * Declares a dialog that Initialize fills from a result; the widgets are bound through the scene
 * table, and the tap handler works from the stored place alone.
 */
#pragma once

#include "clubs/league/club_league_badge.h"
#include "foundation/base_modal.h"

namespace wire {
struct ClubLeagueLastResult;
}

namespace game {

// How the player's club did in the season before this one.
class ClubLastLeagueModal : public BaseModal {
 public:
  void Initialize(const wire::ClubLeagueLastResult& clr);
  void OnClickMoreInfo();

 private:
  Ref<ClubLeagueBadge> league;
  Ref<Label> clubScore, selfScore, coins, gems, rankText;
  // Initialize shows either moreInfo or info, depending on whether the club took part.
  Ref<Object> rankPill, info, moreInfo, noneBadge;
  // Counts from 1 after Initialize, one above the rank in the result.
  int ownRank_ = 0;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ClubLastLeagueModal::league>,
            Needs<&ClubLastLeagueModal::clubScore>, Needs<&ClubLastLeagueModal::selfScore>,
            Needs<&ClubLastLeagueModal::coins>, Needs<&ClubLastLeagueModal::gems>,
            Needs<&ClubLastLeagueModal::rankText>, Needs<&ClubLastLeagueModal::rankPill>,
            Needs<&ClubLastLeagueModal::info>, Needs<&ClubLastLeagueModal::moreInfo>,
            Needs<&ClubLastLeagueModal::noneBadge>, Tap<&ClubLastLeagueModal::OnClickMoreInfo>);
};

}  // namespace game
