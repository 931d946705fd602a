/*
 * Shapes the requests and answers for creating, editing and finding clubs and for listing their
 * members. Larger payloads have a record of their own here; the others wrap a bare text, a club or
 * a list directly in Message. Aliases with the same payload are one type: ClubGetMessage and
 * ClubEditMessage are both Message<ClubGet>, so overloads can't tell a creation from an edit.
 * ClubDirectoryRecords gathers them all as the list for which the formatters are instantiated.
 */
#pragma once

#include "wire/message.h"
#include "wire/social/club.h"

namespace wire {

// The form that creates or edits a club. An edit leaves unchanged texts empty.
struct ClubGet {
  Text name;
  ClubType type = ClubType::OPEN;
  Text description;
  int32_t BadgeID = 0;
  Text LanguageCode;
  Text CountryCode;
  int32_t MinimumLevel = 0;

  // The strings are the names on the wire, so a member can be renamed freely, while changing a
  // string changes the format. As a template, this is evaluated only when used, after the struct
  // is complete.
  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::name>("NM"),
      Field<&T::type>("TY"),
      Field<&T::description>("DESC"),
      Field<&T::BadgeID>("BID"),
      Field<&T::LanguageCode>("LC"),
      Field<&T::CountryCode>("CC"),
      Field<&T::MinimumLevel>("MLL"));
};
using ClubGetMessage = Message<ClubGet>;
using ClubEditMessage = Message<ClubGet>;

// Answers the creation of a club.
struct ClubGetAck {
  // A Box can be null, so test it before reading the membership.
  Box<UserClubData> ucd;
  int32_t errorCode = 0;
  Text ErrorMsg;  // locale tag; also refuses when the code is 0

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::ucd>("UCD"),
      Field<&T::errorCode>("ER"),
      Field<&T::ErrorMsg>("EMSG"));
};
using ClubGetAckMessage = Message<ClubGetAck>;

// Asks for one page of recommended clubs.
struct ClubDataList {
  Text languageCode;
  Text countryCode;
  int32_t xp = 0;
  int32_t index = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::languageCode>("LC"),
      Field<&T::countryCode>("CC"),
      Field<&T::xp>("XP"),
      Field<&T::index>("IN"));
};
using ClubDataListMessage = Message<ClubDataList>;

using ClubEditAckMessage = Message<ClubData>;
using ClubDataRequestMessage = Message<Text>;
using ClubDataRequestAckMessage = Message<ClubData>;
using ClubDataListMessageAck = Message<List<Box<ClubData>>>;
using ClubSearchMessage = Message<Text>;
using ClubSearchAckMessage = Message<List<Box<ClubData>>>;
using MemberDataListMessage = Message<Text>;
using MemberDataListAckMessage = Message<List<Box<MemberData>>>;

using ClubDirectoryRecords = Records<
    ClubGet,
    ClubGetMessage,
    ClubEditMessage,
    ClubGetAck,
    ClubGetAckMessage,
    ClubDataList,
    ClubDataListMessage,
    ClubEditAckMessage,
    ClubDataRequestMessage,
    ClubDataRequestAckMessage,
    ClubDataListMessageAck,
    ClubSearchMessage,
    ClubSearchAckMessage,
    MemberDataListMessage,
    MemberDataListAckMessage>;

}  // namespace wire
