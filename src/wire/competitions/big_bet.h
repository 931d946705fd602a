#pragma once

#include "wire/date_time.h"
#include "wire/message.h"
#include "wire/table/game_enums.h"

namespace wire {

// The clock of one big-bet tier.
struct BigBetTime {
  DateTime startTime;  // both moments are set on arrival
  DateTime playTime;
  float startDuration = 0;  // seconds until it opens
  float playDuration = 0;   // seconds until it closes
  float maxDuration = 0;    // seconds it stays open

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::startTime>(),
      Field<&T::playTime>(),
      Field<&T::startDuration>("SDU"),
      Field<&T::playDuration>("PDU"),
      Field<&T::maxDuration>("MDU"));
};

// One tier of the big bet: rooms with a high stake that are open for a limited time.
struct BigBetInfo {
  Text id;
  GameMode gameMode = GameMode::None;
  RoomType roomType = RoomType::None;
  WinType winType = WinType::Win;
  int32_t roomCost = 0;
  int32_t clubPoints = 0;
  Box<BigBetTime> time;
  List<Text> packageIDs;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::id>("ID"),
      Field<&T::gameMode>("GM"),
      Field<&T::roomType>("RT"),
      Field<&T::winType>("WT"),
      Field<&T::roomCost>("RC"),
      Field<&T::clubPoints>("CP1"),
      Field<&T::time>("TI"),
      Field<&T::packageIDs>("PKGID"));
};
using BigBetInfoAckMessage = Message<List<Box<BigBetInfo>>>;

using BigBetRecords = Records<BigBetTime, BigBetInfo, BigBetInfoAckMessage>;

}  // namespace wire
