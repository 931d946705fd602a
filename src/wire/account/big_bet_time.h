#pragma once

#include "wire/date_time.h"
#include "wire/record.h"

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

using BigBetTimeRecords = Records<BigBetTime>;

}  // namespace wire
