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

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::enabled>(),
      Field<&T::allowedGameModes>(),
      Field<&T::minXP>("minXp"),
      Field<&T::forPayers>());
};

// The banner beside the board.
struct InGameBannerAds {
  bool enabled = false;
  List<GameMode> allowedGameModes;
  int32_t minXP = 0;
  bool forPayers = false;  // payers only, or non-payers only

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::enabled>(),
      Field<&T::allowedGameModes>(),
      Field<&T::minXP>("minXp"),
      Field<&T::forPayers>());
};

// The ad that gives a free undo.
struct FreeUndoAdsConfig {
  int32_t minXP = 0;
  List<GameMode> allowedGameModes;
  int32_t maxAllowedPerDay = 0;
  int32_t maxAllowedPerSession = 0;  // free undos
  int32_t maxShowTooltipCount = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::minXP>("minXp"),
      Field<&T::allowedGameModes>(),
      Field<&T::maxAllowedPerDay>(),
      Field<&T::maxAllowedPerSession>(),
      Field<&T::maxShowTooltipCount>());
};

// The ad that gives back lost gems.
struct RecoverGemsFromAds {
  int32_t minXP = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::minXP>("minXp"));
};

// When which ad may be shown.
struct MultipleAdsRewardConfig {
  int32_t version = 0;
  Box<PostGameInterstitialAdsConfig> postGameInterstitialAds;
  Box<InGameBannerAds> inGameBannerAds;
  Box<FreeUndoAdsConfig> freeUndoAds;
  Box<RecoverGemsFromAds> recoverGemsFromAds;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::postGameInterstitialAds>(),
      Field<&T::inGameBannerAds>(),
      Field<&T::freeUndoAds>(),
      Field<&T::recoverGemsFromAds>());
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
