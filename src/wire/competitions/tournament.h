#pragma once

#include "wire/message.h"
#include "wire/table/game_enums.h"

namespace wire {

// The rooms of a tournament.
struct TournamentRules {
  GameMode gameMode = GameMode::None;
  RoomType roomType = RoomType::None;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::gameMode>("GM"),
      Field<&T::roomType>("RT"));
};

// The reward of an entry fee in single values. Only the ammunition is still in use.
struct OldTournamentReward {
  Text winText;
  Text winTextLoc;
  int32_t maxGems = 0;
  int32_t minGems = 0;
  int64_t maxGold = 0;
  int64_t minGold = 0;
  int32_t maxDices = 0;
  int32_t minDices = 0;
  int32_t clubPoints = 0;
  int32_t ammo = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::winText>("WinText"),
      Field<&T::winTextLoc>("WinTextLoc"),
      Field<&T::maxGems>("MaxGems"),
      Field<&T::minGems>("MinGems"),
      Field<&T::maxGold>("MaxGold"),
      Field<&T::minGold>("MinGold"),
      Field<&T::maxDices>("MaxDices"),
      Field<&T::minDices>("MinDices"),
      Field<&T::clubPoints>("ClubPoints"),
      Field<&T::ammo>("PrimaryAmmo"));
};

// The reward of an entry fee. The first entry of each list is the winner's.
struct TournamentReward {
  Text winText;
  Text winTextLoc;
  List<int32_t> maxGems;
  List<int32_t> minGems;
  List<int64_t> maxGold;
  List<int64_t> minGold;
  List<int32_t> maxDices;
  List<int32_t> minDices;
  List<int32_t> clubPoints;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::winText>("WinText"),
      Field<&T::winTextLoc>("WinTextLoc"),
      Field<&T::maxGems>("MaxGems"),
      Field<&T::minGems>("MinGems"),
      Field<&T::maxGold>("MaxGold"),
      Field<&T::minGold>("MinGold"),
      Field<&T::maxDices>("MaxDices"),
      Field<&T::minDices>("MinDices"),
      Field<&T::clubPoints>("ClubPoints"));
};

// The document of the tournaments. Maps are keyed by the entry fee.
struct TournamentConfig {
  int32_t version = 0;
  List<Box<TournamentRules>> rules;
  OrderedMap<int64_t, Box<OldTournamentReward>> rewards;
  OrderedMap<int64_t, Box<TournamentReward>> tournamentRewards;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::rules>(),
      Field<&T::rewards>(),
      Field<&T::tournamentRewards>("multirewards"));
};
using TournamentConfigMessage = Message<TournamentConfig>;

// The start of a final. Nothing sends it.
struct TournFinalStart {
  int64_t id = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::id>("ID"));
};

using TournamentRecords = Records<
    TournamentRules,
    OldTournamentReward,
    TournamentReward,
    TournamentConfig,
    TournamentConfigMessage,
    TournFinalStart>;

}  // namespace wire
