#pragma once

#include "wire/message.h"
#include "wire/table/game_enums.h"

namespace wire {

// The ad after a game.
struct PostGameInterstitialAdsConfig {
  bool enabled = false;
  List<GameMode> allowedGameModes;
  int32_t minXP = 0;
  bool forPayers = false;  // payers only, or non-payers only

  static constexpr auto wire = Fields(
      Field<&PostGameInterstitialAdsConfig::enabled>(),
      Field<&PostGameInterstitialAdsConfig::allowedGameModes>(),
      Field<&PostGameInterstitialAdsConfig::minXP>("minXp"),
      Field<&PostGameInterstitialAdsConfig::forPayers>());
};

// The banner beside the board.
struct InGameBannerAds {
  bool enabled = false;
  List<GameMode> allowedGameModes;
  int32_t minXP = 0;
  bool forPayers = false;  // payers only, or non-payers only

  static constexpr auto wire = Fields(
      Field<&InGameBannerAds::enabled>(),
      Field<&InGameBannerAds::allowedGameModes>(),
      Field<&InGameBannerAds::minXP>("minXp"),
      Field<&InGameBannerAds::forPayers>());
};

// The ad that gives a free undo.
struct FreeUndoAdsConfig {
  int32_t minXP = 0;
  List<GameMode> allowedGameModes;
  int32_t maxAllowedPerDay = 0;
  int32_t maxAllowedPerSession = 0;  // free undos
  int32_t maxShowTooltipCount = 0;

  static constexpr auto wire = Fields(
      Field<&FreeUndoAdsConfig::minXP>("minXp"),
      Field<&FreeUndoAdsConfig::allowedGameModes>(),
      Field<&FreeUndoAdsConfig::maxAllowedPerDay>(),
      Field<&FreeUndoAdsConfig::maxAllowedPerSession>(),
      Field<&FreeUndoAdsConfig::maxShowTooltipCount>());
};

// The ad that gives back lost gems.
struct RecoverGemsFromAds {
  int32_t minXP = 0;

  static constexpr auto wire = Fields(
      Field<&RecoverGemsFromAds::minXP>("minXp"));
};

// When which ad may be shown.
struct MultipleAdsRewardConfig {
  int32_t version = 0;
  Box<PostGameInterstitialAdsConfig> postGameInterstitialAds;
  Box<InGameBannerAds> inGameBannerAds;
  Box<FreeUndoAdsConfig> freeUndoAds;
  Box<RecoverGemsFromAds> recoverGemsFromAds;

  static constexpr auto wire = Fields(
      Field<&MultipleAdsRewardConfig::version>(),
      Field<&MultipleAdsRewardConfig::postGameInterstitialAds>(),
      Field<&MultipleAdsRewardConfig::inGameBannerAds>(),
      Field<&MultipleAdsRewardConfig::freeUndoAds>(),
      Field<&MultipleAdsRewardConfig::recoverGemsFromAds>());
};
using MultipleAdsRewardConfigMessage = Message<MultipleAdsRewardConfig>;

using AdRuleRecords = Records<
    PostGameInterstitialAdsConfig,
    InGameBannerAds,
    FreeUndoAdsConfig,
    RecoverGemsFromAds,
    MultipleAdsRewardConfig,
    MultipleAdsRewardConfigMessage>;

}  // namespace wire
