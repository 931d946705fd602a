#pragma once

#include "wire/record.h"

namespace wire {

// One of the current quests.
struct QuestItem {
  Text id;  // of a Quest
  int32_t progress = 0;
  bool collected = false;

  static constexpr auto wire = Fields(
      Field<&QuestItem::id>("i"),
      Field<&QuestItem::progress>("p"),
      Field<&QuestItem::collected>("c"));
};

// The current quests.
struct QuestData {
  float timeLeft = 0;  // seconds until new quests
  Box<QuestItem> quest1;
  Box<QuestItem> quest2;

  static constexpr auto wire = Fields(
      Field<&QuestData::timeLeft>("TL"),
      Field<&QuestData::quest1>("1"),
      Field<&QuestData::quest2>("2"));
};

// How full the kill chest and the goal chest are.
struct ChestData {
  int32_t ChestID = 0;
  int32_t ChestKillMeter = 0;
  int32_t ChestKillMaxCap = 0;  // fills one kill chest
  int32_t ChestGoalMeter = 0;
  int32_t ChestGoalMaxCap = 0;  // fills one goal chest
  int32_t ChestOpenCount = 0;

  static constexpr auto wire = Fields(
      Field<&ChestData::ChestID>("CI"),
      Field<&ChestData::ChestKillMeter>("CKM"),
      Field<&ChestData::ChestKillMaxCap>("CKMC"),
      Field<&ChestData::ChestGoalMeter>("CGM"),
      Field<&ChestData::ChestGoalMaxCap>("CGMC"),
      Field<&ChestData::ChestOpenCount>("COPC"));
};

// Games in leaderboard events, by what they scored.
struct LbEventStat {
  int32_t winTypePlayed = 0;
  int32_t winTypeWon = 0;
  int32_t goalTypePlayed = 0;
  int32_t goalTypeWon = 0;
  int32_t killTypePlayed = 0;
  int32_t killTypeWon = 0;

  static constexpr auto wire = Fields(
      Field<&LbEventStat::winTypePlayed>("WP"),
      Field<&LbEventStat::winTypeWon>("WW"),
      Field<&LbEventStat::goalTypePlayed>("GP"),
      Field<&LbEventStat::goalTypeWon>("GW"),
      Field<&LbEventStat::killTypePlayed>("KP"),
      Field<&LbEventStat::killTypeWon>("KW"));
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

  static constexpr auto wire = Fields(
      Field<&GameStat::killCount>("KC"),
      Field<&GameStat::goalCount>("GC"),
      Field<&GameStat::gamesPlayed>("GP"),
      Field<&GameStat::twoGamesWon>("2GW"),
      Field<&GameStat::fourGamesWon>("4GW"),
      Field<&GameStat::teamGamesWon>("TGW"),
      Field<&GameStat::privateGamesWon>("PGW"),
      Field<&GameStat::gamesWon>("GW"),
      Field<&GameStat::winStreak>("WS"),
      Field<&GameStat::winAmount>("WA"),
      Field<&GameStat::tournamentWon>("TW"),
      Field<&GameStat::lbEvent>("EV"));
};

// An owned dice.
struct DiceData {
  Text id;
  int32_t count = 0;  // cards held toward the next level
  int32_t level = 0;  // 0: not owned

  static constexpr auto wire = Fields(
      Field<&DiceData::id>(),
      Field<&DiceData::count>("c"),
      Field<&DiceData::level>("l"));
};

// Progress in one special event.
struct SpecialEventUserData {
  int32_t primaryAmmo = 0;
  int32_t secondaryAmmo = 0;
  int64_t points = 0;
  bool rpPurchased = false;      // the paid reward track
  int32_t rewardsToCollect = 0;  // index of the next level to collect, like the next
  int32_t paidRewardsToCollect = 0;

  static constexpr auto wire = Fields(
      Field<&SpecialEventUserData::primaryAmmo>("PA"),
      Field<&SpecialEventUserData::secondaryAmmo>("SA"),
      Field<&SpecialEventUserData::points>("PT"),
      Field<&SpecialEventUserData::rpPurchased>("RPP"),
      Field<&SpecialEventUserData::rewardsToCollect>("RC"),
      Field<&SpecialEventUserData::paidRewardsToCollect>("PRC"));
};

// When to ask for a review.
struct AppReview {
  int32_t type = 0;       // 0 the store's own prompt, else the game's dialog
  int32_t frequency = 0;  // 0 limited, 1 not
  int32_t winStreak = 0;  // least streak for asking

  static constexpr auto wire = Fields(
      Field<&AppReview::type>("TY"),
      Field<&AppReview::frequency>("FQ"),
      Field<&AppReview::winStreak>("WS"));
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
