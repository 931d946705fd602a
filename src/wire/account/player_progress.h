#pragma once

#include "wire/record.h"

namespace wire {

// One of the current quests.
struct QuestItem {
  Text id;  // of a Quest
  int32_t progress = 0;
  bool collected = false;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::id>("i"),
      Field<&T::progress>("p"),
      Field<&T::collected>("c"));
};

// The current quests.
struct QuestData {
  float timeLeft = 0;  // seconds until new quests
  Box<QuestItem> quest1;
  Box<QuestItem> quest2;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::timeLeft>("TL"),
      Field<&T::quest1>("1"),
      Field<&T::quest2>("2"));
};

// How full the kill chest and the goal chest are.
struct ChestData {
  int32_t ChestID = 0;
  int32_t ChestKillMeter = 0;
  int32_t ChestKillMaxCap = 0;  // fills one kill chest
  int32_t ChestGoalMeter = 0;
  int32_t ChestGoalMaxCap = 0;  // fills one goal chest
  int32_t ChestOpenCount = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::ChestID>("CI"),
      Field<&T::ChestKillMeter>("CKM"),
      Field<&T::ChestKillMaxCap>("CKMC"),
      Field<&T::ChestGoalMeter>("CGM"),
      Field<&T::ChestGoalMaxCap>("CGMC"),
      Field<&T::ChestOpenCount>("COPC"));
};

// Games in leaderboard events, by what they scored.
struct LbEventStat {
  int32_t winTypePlayed = 0;
  int32_t winTypeWon = 0;
  int32_t goalTypePlayed = 0;
  int32_t goalTypeWon = 0;
  int32_t killTypePlayed = 0;
  int32_t killTypeWon = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::winTypePlayed>("WP"),
      Field<&T::winTypeWon>("WW"),
      Field<&T::goalTypePlayed>("GP"),
      Field<&T::goalTypeWon>("GW"),
      Field<&T::killTypePlayed>("KP"),
      Field<&T::killTypeWon>("KW"));
};

// The statistics of all games.
struct GameStat {
  int32_t killCount = 0;
  int32_t goalCount = 0;
  int32_t gamesPlayed = 0;
  int32_t twoGamesWon = 0;
  int32_t fourGamesWon = 0;
  int32_t teamGamesWon = 0;
  int32_t privateGamesWon = 0;
  int32_t gamesWon = 0;  // the screens show the sum of the four above
  int32_t winStreak = 0;
  int64_t winAmount = 0;  // coins won minus the bets paid
  int32_t tournamentWon = 0;
  Box<LbEventStat> lbEvent;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::killCount>("KC"),
      Field<&T::goalCount>("GC"),
      Field<&T::gamesPlayed>("GP"),
      Field<&T::twoGamesWon>("2GW"),
      Field<&T::fourGamesWon>("4GW"),
      Field<&T::teamGamesWon>("TGW"),
      Field<&T::privateGamesWon>("PGW"),
      Field<&T::gamesWon>("GW"),
      Field<&T::winStreak>("WS"),
      Field<&T::winAmount>("WA"),
      Field<&T::tournamentWon>("TW"),
      Field<&T::lbEvent>("EV"));
};

// An owned dice.
struct DiceData {
  Text id;
  int32_t count = 0;  // cards held toward the next level
  int32_t level = 0;  // 0: not owned

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::id>(),
      Field<&T::count>("c"),
      Field<&T::level>("l"));
};

// Progress in one special event.
struct SpecialEventUserData {
  int32_t primaryAmmo = 0;
  int32_t secondaryAmmo = 0;
  int64_t points = 0;
  bool rpPurchased = false;      // the paid reward track
  int32_t rewardsToCollect = 0;  // index of the next level to collect, like the next
  int32_t paidRewardsToCollect = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::primaryAmmo>("PA"),
      Field<&T::secondaryAmmo>("SA"),
      Field<&T::points>("PT"),
      Field<&T::rpPurchased>("RPP"),
      Field<&T::rewardsToCollect>("RC"),
      Field<&T::paidRewardsToCollect>("PRC"));
};

// When to ask for a review.
struct AppReview {
  int32_t type = 0;       // 0 the store's own prompt, else the game's dialog
  int32_t frequency = 0;  // 0 limited, 1 not
  int32_t winStreak = 0;  // least streak for asking

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::type>("TY"),
      Field<&T::frequency>("FQ"),
      Field<&T::winStreak>("WS"));
};

using PlayerProgressRecords = Records<
    QuestItem,
    QuestData,
    ChestData,
    LbEventStat,
    GameStat,
    DiceData,
    SpecialEventUserData,
    AppReview>;

}  // namespace wire
