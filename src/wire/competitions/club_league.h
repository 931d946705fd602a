#pragma once

#include "wire/competitions/leagues.h"
#include "wire/message.h"

namespace wire {

// One club of the group.
struct ClubLeagueData {
  Text clubCode;
  Text clubName;
  int32_t badgeID = 0;
  int32_t clubRank = 0;              // the client replaces it
  ClubZone zone = ClubZone::DANGER;  // the client replaces it
  int64_t clubPoints = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::clubCode>("CLC"),
      Field<&T::clubName>("CN"),
      Field<&T::badgeID>("BID"),
      Field<&T::clubRank>("RK"),
      Field<&T::zone>("ZO"),
      Field<&T::clubPoints>("CP"));
};

// The previous season of the player's club.
struct ClubLeagueLastResult {
  int64_t clubPoints = 0;
  int32_t rank = 0;  // from 0, or kTookNoPart
  ClubLeague league = ClubLeague::None;
  int32_t selfClubPoints = 0;  // the player's share

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::clubPoints>("CP"),
      Field<&T::rank>("RK"),
      Field<&T::league>("LG"),
      Field<&T::selfClubPoints>("SCP"));
};

// The standings of the club's group.
struct ClubLeagueMember {
  List<Box<ClubLeagueData>> members;
  Box<ClubLeagueLastResult> lastResult;
  ClubLeague currentLeague = ClubLeague::None;
  float ClubLeagueTimeLeft = 0;  // seconds
  int32_t gems = 0;              // below 0 together with coins: no result
  int32_t coins = 0;
  int32_t groupCount = 0;  // clubs in the group

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::members>("CLM"),
      Field<&T::lastResult>("CLLR"),
      Field<&T::currentLeague>("CLG"),
      Field<&T::ClubLeagueTimeLeft>("CTL"),
      Field<&T::gems>("GM"),
      Field<&T::coins>("CO"),
      Field<&T::groupCount>("GC"));
};
using ClubLeagueMemberMessage = Message<ClubLeagueMember>;

using ClubLeagueRecords = Records<
    ClubLeagueData,
    ClubLeagueLastResult,
    ClubLeagueMember,
    ClubLeagueMemberMessage>;

}  // namespace wire
