#pragma once

#include <cstdint>
#include <string>

#include "wire/date_time.h"

namespace game {

// The clock, and durations as text.
class YRTime {
 public:
  static constexpr int64_t ONE_DAY = 86400;
  static constexpr int64_t ONE_WEEK = 604800;

  // Whole seconds since 1970 in UTC.
  static int64_t UnixTimeNow();
  // The same clock as a date, and the date that lies some seconds ahead of it.
  static wire::DateTime UtcNow() { return UtcAfter(0); }
  static wire::DateTime UtcAfter(double seconds);
  // The phone's own date and time of day, in steps of 100 nanoseconds since the start of the
  // year 1.
  static int64_t LocalTicks();
  // Below 0 for a date that has passed.
  static double SecondsUntil(const wire::DateTime& date);
  // As the phone's clock shows that moment.
  static wire::DateTime ToLocal(const wire::DateTime& date);
  // "Monday, 05 January" and "3:07 PM" of the date as it stands.
  static std::string FormatDay(const wire::DateTime& date);
  static std::string FormatClock(const wire::DateTime& date);
  // "1 day 2 hours": at most `unit` of days, hours, minutes and seconds in a row. Zeros are left
  // out, but a minute still has its seconds: "2 minutes 00 seconds". Empty for a negative duration.
  static std::string FormatTime(int32_t seconds, int unit, bool shortForm);
};

}  // namespace game
