#pragma once

#include "wire/message.h"
#include "wire/social/club.h"

namespace wire {

// The form that creates or edits a club. An edit leaves unchanged texts empty.
struct ClubGet {
  Text name;
  ClubType type{};
  Text description;
  int32_t BadgeID = 0;
  Text LanguageCode;
  Text CountryCode;
  int32_t MinimumLevel = 0;

  static constexpr auto wire = Fields(
      Field<&ClubGet::name>("NM"),
      Field<&ClubGet::type>("TY"),
      Field<&ClubGet::description>("DESC"),
      Field<&ClubGet::BadgeID>("BID"),
      Field<&ClubGet::LanguageCode>("LC"),
      Field<&ClubGet::CountryCode>("CC"),
      Field<&ClubGet::MinimumLevel>("MLL"));
};

// Answers the creation of a club.
struct ClubGetAck {
  Box<UserClubData> ucd;
  int32_t errorCode = 0;
  Text ErrorMsg;  // locale tag; also refuses when the code is 0

  static constexpr auto wire = Fields(
      Field<&ClubGetAck::ucd>("UCD"),
      Field<&ClubGetAck::errorCode>("ER"),
      Field<&ClubGetAck::ErrorMsg>("EMSG"));
};

// Asks for one page of recommended clubs.
struct ClubDataList {
  Text languageCode;
  Text countryCode;
  int32_t xp = 0;
  int32_t index = 0;

  static constexpr auto wire = Fields(
      Field<&ClubDataList::languageCode>("LC"),
      Field<&ClubDataList::countryCode>("CC"),
      Field<&ClubDataList::xp>("XP"),
      Field<&ClubDataList::index>("IN"));
};

using ClubGetMessage = Message<ClubGet>;                          // out us/CG
using ClubGetAckMessage = Message<ClubGetAck>;                    // in us/CGA
using ClubEditMessage = Message<ClubGet>;                         // out us/CE
using ClubEditAckMessage = Message<ClubData>;                     // in us/CEA
using ClubDataRequestMessage = Message<Text>;                     // out us/CD, us/CUJR
using ClubDataRequestAckMessage = Message<ClubData>;              // in us/CDA
using ClubDataListMessage = Message<ClubDataList>;                // out us/CL
using ClubDataListMessageAck = Message<List<Box<ClubData>>>;      // in us/CLA
using ClubSearchMessage = Message<Text>;                          // out us/CSE
using ClubSearchAckMessage = Message<List<Box<ClubData>>>;        // in us/CSEA
using MemberDataListMessage = Message<Text>;                      // out us/CML
using MemberDataListAckMessage = Message<List<Box<MemberData>>>;  // in us/CMLA

using ClubDirectoryRecords =
    Records<ClubGet, ClubGetAck, ClubDataList, ClubGetMessage, ClubGetAckMessage, ClubEditMessage,
            ClubEditAckMessage, ClubDataRequestMessage, ClubDataRequestAckMessage,
            ClubDataListMessage, ClubDataListMessageAck, ClubSearchMessage, ClubSearchAckMessage,
            MemberDataListMessage, MemberDataListAckMessage>;

}  // namespace wire
