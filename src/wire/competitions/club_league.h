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

  static constexpr auto wire = Fields(
      Field<&ClubLeagueData::clubCode>("CLC"),
      Field<&ClubLeagueData::clubName>("CN"),
      Field<&ClubLeagueData::badgeID>("BID"),
      Field<&ClubLeagueData::clubRank>("RK"),
      Field<&ClubLeagueData::zone>("ZO"),
      Field<&ClubLeagueData::clubPoints>("CP"));
};

// The previous season of the player's club.
struct ClubLeagueLastResult {
  int64_t clubPoints = 0;
  int32_t rank = 0;  // from 0; 100 or more: took no part
  ClubLeague league = ClubLeague::None;
  int32_t selfClubPoints = 0;  // the player's share

  static constexpr auto wire = Fields(
      Field<&ClubLeagueLastResult::clubPoints>("CP"),
      Field<&ClubLeagueLastResult::rank>("RK"),
      Field<&ClubLeagueLastResult::league>("LG"),
      Field<&ClubLeagueLastResult::selfClubPoints>("SCP"));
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

  static constexpr auto wire = Fields(
      Field<&ClubLeagueMember::members>("CLM"),
      Field<&ClubLeagueMember::lastResult>("CLLR"),
      Field<&ClubLeagueMember::currentLeague>("CLG"),
      Field<&ClubLeagueMember::ClubLeagueTimeLeft>("CTL"),
      Field<&ClubLeagueMember::gems>("GM"),
      Field<&ClubLeagueMember::coins>("CO"),
      Field<&ClubLeagueMember::groupCount>("GC"));
};
using ClubLeagueMemberMessage = Message<ClubLeagueMember>;

using ClubLeagueRecords = Records<
    ClubLeagueData,
    ClubLeagueLastResult,
    ClubLeagueMember,
    ClubLeagueMemberMessage>;

}  // namespace wire
