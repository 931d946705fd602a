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

// Whether joining takes the consent of a leader.
enum class ClubType : int32_t {
  OPEN = 0,
  CLOSE = 1,
};

// One member of a club.
struct MemberData {
  Text userID;
  Text gameCode;
  Text name;
  ClubMemDesignation Designation = ClubMemDesignation::LEADER;
  int32_t ClubPoints = 0;
  int32_t Donations = 0;
  Text AvatarID;

  static constexpr auto wire = Fields(
      Field<&MemberData::userID>("ID"),
      Field<&MemberData::gameCode>("GC"),
      Field<&MemberData::name>(),
      Field<&MemberData::Designation>("DS"),
      Field<&MemberData::ClubPoints>("CP"),
      Field<&MemberData::Donations>("DN"),
      Field<&MemberData::AvatarID>("AV"));
};
using MemberDataMessage = Message<MemberData>;

// One club: settings, request limits, weekly points and members.
struct ClubData {
  Text name;
  Text clubCode;
  ClubType type = ClubType::OPEN;
  int32_t badgeID = 0;
  Text languageCode;
  Text countryCode;
  int32_t minimumLevel = 0;
  int32_t size = 0;  // members
  Text description;
  int32_t donation = 0;
  bool switchAskGems = false;
  bool switchAskCoins = false;
  bool switchAskDices = false;
  int32_t ClubMaxCoinReq = 0;  // most that one request can collect
  int32_t ClubMaxDiceReq = 0;
  int32_t ClubMaxGemReq = 0;
  List<Box<MemberData>> memberData;
  int32_t weeklyClubPoints = 0;  // may exceed the sum of the members: some have left
  int32_t kickLogic = 0;         // 1: only members below the minimum points can be removed
  int32_t LeaveLogic = 0;        // 1: leaving warns about the points earned

  static constexpr auto wire = Fields(
      Field<&ClubData::name>("NM"),
      Field<&ClubData::clubCode>("CLC"),
      Field<&ClubData::type>("TY"),
      Field<&ClubData::badgeID>("BID"),
      Field<&ClubData::languageCode>("LC"),
      Field<&ClubData::countryCode>("CC"),
      Field<&ClubData::minimumLevel>("MLL"),
      Field<&ClubData::size>("SIZE"),
      Field<&ClubData::description>("DESC"),
      Field<&ClubData::donation>("DO"),
      Field<&ClubData::switchAskGems>("SAG"),
      Field<&ClubData::switchAskCoins>("SAC"),
      Field<&ClubData::switchAskDices>("SAD"),
      Field<&ClubData::ClubMaxCoinReq>("MCR"),
      Field<&ClubData::ClubMaxDiceReq>("MDR"),
      Field<&ClubData::ClubMaxGemReq>("MGR"),
      Field<&ClubData::memberData>("MEM"),
      Field<&ClubData::weeklyClubPoints>("WCP"),
      Field<&ClubData::kickLogic>("KLG"),
      Field<&ClubData::LeaveLogic>("LG"));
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

  static constexpr auto wire = Fields(
      Field<&UserClubData::clubCode>("CLC"),
      Field<&UserClubData::designation>("DS"),
      Field<&UserClubData::clubPoints>("CP"),
      Field<&UserClubData::leagueWeek>("LGW"),
      Field<&UserClubData::donations>("DN"),
      Field<&UserClubData::ClubName>("CN"),
      Field<&UserClubData::BadgeID>("BID"),
      Field<&UserClubData::LeagueTimeLeft>("CTL"),
      Field<&UserClubData::clubLeague>("CLG"),
      Field<&UserClubData::LBRefreshTime>("LRT"),
      Field<&UserClubData::rank>("RK"),
      Field<&UserClubData::ClubJoinTime>("CJT"));
};
using UserClubDataMessage = Message<UserClubData>;

using ClubMembersCPMessage = Message<OrderedMap<Text, int32_t>>;  // points by game code

using ClubRecords = Records<
    MemberData,
    MemberDataMessage,
    ClubData,
    UserClubData,
    UserClubDataMessage,
    ClubMembersCPMessage>;

}  // namespace wire
