#pragma once

#include "wire/message.h"
#include "wire/social/membership.h"

namespace wire {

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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::userID>("ID"),
      Field<&T::gameCode>("GC"),
      Field<&T::name>(),
      Field<&T::Designation>("DS"),
      Field<&T::ClubPoints>("CP"),
      Field<&T::Donations>("DN"),
      Field<&T::AvatarID>("AV"));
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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::name>("NM"),
      Field<&T::clubCode>("CLC"),
      Field<&T::type>("TY"),
      Field<&T::badgeID>("BID"),
      Field<&T::languageCode>("LC"),
      Field<&T::countryCode>("CC"),
      Field<&T::minimumLevel>("MLL"),
      Field<&T::size>("SIZE"),
      Field<&T::description>("DESC"),
      Field<&T::donation>("DO"),
      Field<&T::switchAskGems>("SAG"),
      Field<&T::switchAskCoins>("SAC"),
      Field<&T::switchAskDices>("SAD"),
      Field<&T::ClubMaxCoinReq>("MCR"),
      Field<&T::ClubMaxDiceReq>("MDR"),
      Field<&T::ClubMaxGemReq>("MGR"),
      Field<&T::memberData>("MEM"),
      Field<&T::weeklyClubPoints>("WCP"),
      Field<&T::kickLogic>("KLG"),
      Field<&T::LeaveLogic>("LG"));
};

using ClubMembersCPMessage = Message<OrderedMap<Text, int32_t>>;  // points by game code

using ClubRecords = Records<
    MemberData,
    MemberDataMessage,
    ClubData,
    ClubMembersCPMessage>;

}  // namespace wire
