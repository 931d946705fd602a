#pragma once

#include "wire/message.h"

namespace wire {

// The player took a new name.
struct NameChange {
  Text name;

  static constexpr auto wire = Fields(
      Field<&NameChange::name>("NM"));
};
using NameChangeMessage = Message<NameChange>;

// The player chose an avatar.
struct AvatarChange {
  Text avatarId;

  static constexpr auto wire = Fields(
      Field<&AvatarChange::avatarId>("AV"));
};
using AvatarChangeMessage = Message<AvatarChange>;

// The player chose a country.
struct CountryChange {
  Text countryCode;

  static constexpr auto wire = Fields(
      Field<&CountryChange::countryCode>("CC"));
};
using CountryChangeMessage = Message<CountryChange>;

// The player was asked for a review.
struct AppReviewFreqUpdate {
  int32_t appReviewFreqIndex = 0;

  static constexpr auto wire = Fields(
      Field<&AppReviewFreqUpdate::appReviewFreqIndex>("APRF"));
};
using AppReviewFreqUpdateMessage = Message<AppReviewFreqUpdate>;

// Asks for another player by any id that is known.
struct GetProfile {
  Text userId;
  Text fbid;
  Text gameCode;

  static constexpr auto wire = Fields(
      Field<&GetProfile::userId>("UI"),
      Field<&GetProfile::fbid>(),
      Field<&GetProfile::gameCode>("GC"));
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
  int32_t gamesWon = 0;
  int32_t winStreak = 0;
  int32_t titanBadge = 0;
  int32_t tournamentsWon = 0;
  Text clubName;
  int32_t BadgeID = 0;
  int32_t Designation = 0;

  static constexpr auto wire = Fields(
      Field<&Profile::userId>("UI"),
      Field<&Profile::fbid>(),
      Field<&Profile::name>("NM"),
      Field<&Profile::avatarId>("AV"),
      Field<&Profile::profilePicURL>("PUL"),
      Field<&Profile::coins>("CO"),
      Field<&Profile::xp>("XP"),
      Field<&Profile::gameCode>("GC"),
      Field<&Profile::countryCode>("CC"),
      Field<&Profile::killCount>("KC"),
      Field<&Profile::gamesPlayed>("GP"),
      Field<&Profile::twoGamesWon>("2GW"),
      Field<&Profile::fourGamesWon>("4GW"),
      Field<&Profile::teamGamesWon>("TGW"),
      Field<&Profile::privateGamesWon>("PGW"),
      Field<&Profile::gamesWon>("GW"),
      Field<&Profile::winStreak>("WS"),
      Field<&Profile::titanBadge>("TB"),
      Field<&Profile::tournamentsWon>("TW"),
      Field<&Profile::clubName>("CN"),
      Field<&Profile::BadgeID>("BID"),
      Field<&Profile::Designation>("DSG"));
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
