/*
 * Defines the small messages that report a changed name, avatar, country or review count, and the
 * pair that asks for another player and describes one. Each record pairs its members with short
 * keys in its wire list, and a Message alias wraps it as an envelope. Record and envelope both
 * stand in ProfileRecords, the list the formatters are instantiated from.
 */
#pragma once

#include "wire/message.h"

namespace wire {

// The player took a new name.
struct NameChange {
  Text name;

  // The member pointers go through T, so they are looked up only when a type is put in for it.
  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::name>("NM"));
};
using NameChangeMessage = Message<NameChange>;

// The player chose an avatar.
struct AvatarChange {
  Text avatarId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::avatarId>("AV"));
};
using AvatarChangeMessage = Message<AvatarChange>;

// The player chose a country.
struct CountryChange {
  Text countryCode;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::countryCode>("CC"));
};
using CountryChangeMessage = Message<CountryChange>;

// The player was asked for a review.
struct AppReviewFreqUpdate {
  // UserPayload has a member of the same name under the same key, APRF.
  int32_t appReviewFreqIndex = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::appReviewFreqIndex>("APRF"));
};
using AppReviewFreqUpdateMessage = Message<AppReviewFreqUpdate>;

// Asks for another player by any id that is known.
struct GetProfile {
  // Nothing in the record requires one of the three ids to be filled, or only one; the sender has
  // to see to that.
  Text userId;
  Text fbid;
  Text gameCode;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::userId>("UI"),
      Field<&T::fbid>(),
      Field<&T::gameCode>("GC"));
};
using GetProfileMessage = Message<GetProfile>;

// The public profile of a player.
struct Profile {
  Text userId;
  Text fbid;
  Text name;
  Text avatarId;
  Text profilePicURL;
  int64_t coins = 0;
  int32_t xp = 0;
  Text gameCode;
  Text countryCode;
  int32_t killCount = 0;
  int32_t gamesPlayed = 0;
  int32_t twoGamesWon = 0;
  int32_t fourGamesWon = 0;
  int32_t teamGamesWon = 0;
  int32_t privateGamesWon = 0;
  // A count of its own: nothing here ties it to the sum of the four counts above.
  int32_t gamesWon = 0;
  int32_t winStreak = 0;
  int32_t titanBadge = 0;
  int32_t tournamentsWon = 0;
  Text clubName;
  int32_t BadgeID = 0;
  int32_t Designation = 0;

  // The statistics are flat here but use the keys they have inside GameStat, such as KC and 2GW.
  // The fbid has no key given, unlike in UserPayload, where it is FBID.
  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::userId>("UI"),
      Field<&T::fbid>(),
      Field<&T::name>("NM"),
      Field<&T::avatarId>("AV"),
      Field<&T::profilePicURL>("PUL"),
      Field<&T::coins>("CO"),
      Field<&T::xp>("XP"),
      Field<&T::gameCode>("GC"),
      Field<&T::countryCode>("CC"),
      Field<&T::killCount>("KC"),
      Field<&T::gamesPlayed>("GP"),
      Field<&T::twoGamesWon>("2GW"),
      Field<&T::fourGamesWon>("4GW"),
      Field<&T::teamGamesWon>("TGW"),
      Field<&T::privateGamesWon>("PGW"),
      Field<&T::gamesWon>("GW"),
      Field<&T::winStreak>("WS"),
      Field<&T::titanBadge>("TB"),
      Field<&T::tournamentsWon>("TW"),
      Field<&T::clubName>("CN"),
      Field<&T::BadgeID>("BID"),
      Field<&T::Designation>("DSG"));
};
using ProfileMessage = Message<Profile>;

using ProfileRecords = Records<
    NameChange,
    NameChangeMessage,
    AvatarChange,
    AvatarChangeMessage,
    CountryChange,
    CountryChangeMessage,
    AppReviewFreqUpdate,
    AppReviewFreqUpdateMessage,
    GetProfile,
    GetProfileMessage,
    Profile,
    ProfileMessage>;

}  // namespace wire
