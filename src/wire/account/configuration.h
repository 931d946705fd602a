#pragma once

#include "wire/message.h"

namespace wire {

// The documents that the server can replace.
enum class ConfigType : int32_t {
  None = 0,
  Spin = 1,
  League = 2,
  AdReward = 3,
  DiceCollection = 4,
  Tournament = 5,
  GemIsland = 6,
  ClubBadges = 7,
  Gift = 8,
  Vault = 9,
  TokenBoostStore = 10,
  MagicRoll = 11,
  ClubLeague = 12,
  GameEndAdRewardConfig = 13,
  Newbie = 14,
  SpecialEventConfig = 15,
  MultipleAdsRewardConfig = 16,
};

// Asks for one document.
struct GetConfig {
  ConfigType type = ConfigType::None;
  int32_t os = 0;  // 1 Android, 2 iOS, 0 other
  int32_t clientVersion = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::type>("TY"),
      Field<&T::os>(),
      Field<&T::clientVersion>("cv"));
};
using GetConfigMessage = Message<GetConfig>;

// Reports that a notice about a friend opened the app.
struct SynergyNotificationLog {
  int32_t type = 0;  // 1 a friend is online, 2 a friend joined
  Text fbID;
  Text score;
  Text rank;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::type>("TY"),
      Field<&T::fbID>("FID"),
      Field<&T::score>("SCR"),
      Field<&T::rank>("RNK"));
};
using SynergyLogMessage = Message<SynergyNotificationLog>;

using ConfigurationRecords = Records<
    GetConfig,
    GetConfigMessage,
    SynergyNotificationLog,
    SynergyLogMessage>;

}  // namespace wire
