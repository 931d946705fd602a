/*
 * Reads the world's clock, moves it to other moments or to the phone's zone, and turns dates and
 * durations into text. Every current time here comes from the world's milliseconds in UTC. The day
 * and clock formatters take a date's fields as they stand, so a UTC date must go through ToLocal
 * first if the phone's time is to be shown.
 */
#include "foundation/yr_time.h"

#include <algorithm>
#include <chrono>
#include <ctime>

#include "foundation/locale_manager.h"

namespace game {

int64_t YRTime::UnixTimeNow() {
  int64_t milliseconds = World::Current()->utcMilliseconds();
  // Division cuts toward zero, so a negative remainder takes off one more to round down: -1500
  // gives -1 - 1 = -2.
  return milliseconds / 1000 - (milliseconds % 1000 < 0);
}

wire::DateTime YRTime::UtcAfter(double seconds) {
  using namespace std::chrono;
  // A hundred years are more than any event lasts, and stay within what the clock can hold.
  constexpr double kFarthest = 100 * 365.0 * ONE_DAY;
  // Limited both ways before the cast to whole microseconds, which could overflow otherwise. The
  // comparison also sends NaN to the far limit.
  double ahead = seconds < kFarthest ? std::max(seconds, -kFarthest) : kFarthest;
  milliseconds now(World::Current()->utcMilliseconds());
  return wire::DateTime::FromUtc(system_clock::time_point(now) +
                                 duration_cast<microseconds>(duration<double>(ahead)));
}

int64_t YRTime::LocalTicks() {
  std::time_t now = UnixTimeNow();
  std::tm local{};
  localtime_r(&now, &local);
  // The zone's offset at this very moment, with daylight saving. Two hours become 72,000,000,000
  // ticks.
  wire::DateTime::Ticks ahead = std::chrono::seconds(local.tm_gmtoff);
  return (UtcNow().time + ahead).count();
}

double YRTime::SecondsUntil(const wire::DateTime& date) {
  // In the date's own units: the clock's can't hold how long ago a date that is not set was.
  return std::chrono::duration<double>(date.time - date.offset - UtcNow().time).count();
}

wire::DateTime YRTime::ToLocal(const wire::DateTime& date) {
  using namespace std::chrono;
  std::time_t moment = system_clock::to_time_t(date.ToTimePoint());
  std::tm local{};
  localtime_r(&moment, &local);
  minutes offset = duration_cast<minutes>(seconds(local.tm_gmtoff));
  // Taking off the date's own offset gives UTC, then the phone's is added: 12:00 at +60 minutes
  // becomes 13:00 at +120.
  return {date.time - date.offset + offset, wire::DateTime::Kind::Local, offset};
}

namespace {

std::string TextOf(const char* tag) {
  auto* locale = LocaleManager::Instance();
  // Without a locale manager the bare tag is shown.
  return locale ? locale->GetLocaleString(tag) : tag;
}

std::string TwoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

// "1 day", "3 days". Arabic has a word of its own for two, and another one from eleven on.
std::string Counted(int32_t count, const std::string& one, const std::string& many) {
  // Two has its own tag and no digit in front. With DAY and DAYS, 1 takes DAY, 3 takes DAYS and 12
  // takes DAYS_11.
  if (count == 2) return Localized(many + "_2");
  std::string tag = count < 2 ? one : count < 11 ? many : many + "_11";
  return std::to_string(count) + " " + Localized(tag);
}

}  // namespace

std::string YRTime::FormatDay(const wire::DateTime& date) {
  using namespace std::chrono;
  constexpr const char* kDays[] = {"SUNDAY",   "MONDAY", "TUESDAY", "WEDNESDAY",
                                   "THURSDAY", "FRIDAY", "SATURDAY"};
  constexpr const char* kMonths[] = {"JANUARY",   "FEBRUARY", "MARCH",    "APRIL",
                                     "MAY",       "JUNE",     "JULY",     "AUGUST",
                                     "SEPTEMBER", "OCTOBER",  "NOVEMBER", "DECEMBER"};
  constexpr sys_days kYearOne = sys_days(year(1) / 1 / 1);
  // The date counts from the start of the year 1, so its whole days are added to that day.
  sys_days day = kYearOne + floor<days>(date.time);
  year_month_day parts(day);
  return TextOf(kDays[weekday(day).c_encoding()]) + ", " + TwoDigits(int(unsigned(parts.day()))) +
         " " + TextOf(kMonths[unsigned(parts.month()) - 1]);
}

std::string YRTime::FormatClock(const wire::DateTime& date) {
  using namespace std::chrono;
  auto minute = int(floor<minutes>(date.time - floor<days>(date.time)).count());
  int hour = minute / 60;
  // Hours 0 and 12 both become 12, and 15 becomes 3.
  return std::to_string((hour + 11) % 12 + 1) + ":" + TwoDigits(minute % 60) + " " +
         TextOf(hour < 12 ? "AM" : "PM");
}

std::string YRTime::FormatTime(int32_t seconds, int unit, bool shortForm) {
  if (seconds < 0) return {};

  struct Part {
    int32_t count;
    const char *one, *many, *brief;
  };
  const Part parts[] = {{seconds / 86400, "DAY", "DAYS", "DAY_SHORT"},
                        {seconds % 86400 / 3600, "HOUR", "HOURS", "HOUR_SHORT"},
                        {seconds % 3600 / 60, "MINUTE", "MINUTES", "MINUTE_SHORT"}};
  std::string text;
  auto add = [&](const std::string& counted) {
    if (!text.empty()) text += " ";
    text += counted;
  };
  for (const Part& part : parts) {
    if (part.count == 0 && text.empty()) continue;
    // From the first part that isn't zero on, each place uses up one unit, even a zero one. So
    // 86700 seconds with a unit of 2 give one day: the empty hours take the second place and the 5
    // minutes are dropped.
    if (unit-- <= 0) break;
    if (part.count == 0) continue;
    add(shortForm ? std::to_string(part.count) + " " + Localized(part.brief)
                  : Counted(part.count, part.one, part.many));
  }
  int32_t rest = seconds % 60;
  bool hasMinutes = seconds % 3600 >= 60;
  // If a unit is left, a duration of 0 still gives "00" seconds, while 3600 gives the hour alone.
  if (unit > 0 && (rest > 0 || hasMinutes || text.empty())) {
    add(TwoDigits(rest) + " " + Localized(shortForm ? "SECOND_SHORT" : "SECOND"));
  }
  return text;
}

}  // namespace game
