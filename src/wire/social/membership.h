#pragma once

#include "wire/competitions/leagues.h"
#include "wire/message.h"

namespace wire {

// Role in a club.
enum class ClubMemDesignation : int32_t {
  LEADER = 0,
  COLEADER = 1,
  MEMBER = 2,
};

// The player's own membership.
struct UserClubData {
  Text clubCode;  // null or empty: in no club
  ClubMemDesignation designation = ClubMemDesignation::LEADER;
  int64_t clubPoints = 0;
  int32_t leagueWeek = 0;
  int32_t donations = 0;
  Text ClubName;
  int32_t BadgeID = 0;
  float LeagueTimeLeft = 0;  // seconds
  ClubLeague clubLeague = ClubLeague::None;
  float LBRefreshTime = 0;  // seconds between two fetches of the standings
  int32_t rank = 0;         // from 1
  float ClubJoinTime = 0;   // Unix time, in steps of 128 s

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::clubCode>("CLC"),
      Field<&T::designation>("DS"),
      Field<&T::clubPoints>("CP"),
      Field<&T::leagueWeek>("LGW"),
      Field<&T::donations>("DN"),
      Field<&T::ClubName>("CN"),
      Field<&T::BadgeID>("BID"),
      Field<&T::LeagueTimeLeft>("CTL"),
      Field<&T::clubLeague>("CLG"),
      Field<&T::LBRefreshTime>("LRT"),
      Field<&T::rank>("RK"),
      Field<&T::ClubJoinTime>("CJT"));
};
using UserClubDataMessage = Message<UserClubData>;

using MembershipRecords = Records<UserClubData, UserClubDataMessage>;

}  // namespace wire
