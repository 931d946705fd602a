/*
 * Converts between the system clock, ISO-style text and a DateTime, whose time counts
 * 100-nanosecond ticks from the start of the year 1. Parse runs one Scanner over the text: it
 * reads the date itself, then ParseTime adds the time of day and hands the rest to ParseZone,
 * which sets kind and offset. Each stage continues where the previous one stopped, and text left
 * over at the end makes the parse fail.
 */
#include "wire/date_time.h"

#include <algorithm>
#include <cstdlib>

namespace wire {
namespace {

using namespace std::chrono;

// Negative, as the year 1 lies before the 1970 epoch: subtracting it turns system time into
// DateTime time, adding it turns back.
constexpr auto kYearOne = sys_days(year(1) / 1 / 1).time_since_epoch();
constexpr auto kEnd = sys_days(year(10000) / 1 / 1).time_since_epoch();

// Takes fixed-width numbers and signs from the front of a text.
class Scanner {
 public:
  explicit Scanner(std::string_view text) : text_(text) {}

  bool Done() const { return text_.empty(); }
  bool Take(char expected) {
    if (text_.empty() || text_.front() != expected) return false;
    text_.remove_prefix(1);
    return true;
  }
  // A failure may leave some digits consumed, so callers give up instead of trying another form.
  bool TakeNumber(size_t digits, int& value) {
    if (text_.size() < digits) return false;
    value = 0;
    for (; digits > 0; --digits) {
      if (!NextIsDigit()) return false;
      value = value * 10 + TakeDigit();
    }
    return true;
  }
  // The digits after a decimal point, as ticks; finer digits are dropped.
  bool TakeFraction(int64_t& ticks) {
    if (!NextIsDigit()) return false;
    // ".25" gives 2 * 1'000'000 + 5 * 100'000 = 2'500'000 ticks. From the eighth digit on unit is
    // 0, so further digits are consumed but add nothing.
    for (int64_t unit = 1'000'000; NextIsDigit(); unit /= 10) ticks += TakeDigit() * unit;
    return true;
  }

 private:
  bool NextIsDigit() const { return !text_.empty() && text_[0] >= '0' && text_[0] <= '9'; }
  int TakeDigit() {
    int digit = text_[0] - '0';
    text_.remove_prefix(1);
    return digit;
  }

  std::string_view text_;
};

bool ParseZone(Scanner& in, DateTime& result) {
  // Text without a zone is valid and keeps Kind::Unspecified.
  if (in.Done()) return true;
  if (in.Take('Z')) {
    result.kind = DateTime::Kind::Utc;
    return in.Done();
  }
  bool ahead = in.Take('+');
  int hour = 0, minute = 0;
  if (!ahead && !in.Take('-')) return false;
  if (!in.TakeNumber(2, hour) || !in.Take(':') || !in.TakeNumber(2, minute)) return false;
  if (hour > 14 || minute > 59) return false;
  result.kind = DateTime::Kind::Local;
  // The sign covers hours and minutes alike: "-05:30" becomes -330.
  result.offset = minutes((ahead ? 1 : -1) * (hour * 60 + minute));
  return in.Done();
}

bool ParseTime(Scanner& in, DateTime& result) {
  int hour = 0, minute = 0, second = 0;
  int64_t fraction = 0;
  if (!in.Take('T') || !in.TakeNumber(2, hour) || !in.Take(':') || !in.TakeNumber(2, minute) ||
      !in.Take(':') || !in.TakeNumber(2, second) || hour > 23 || minute > 59 || second > 59) {
    return false;
  }
  if (in.Take('.') && !in.TakeFraction(fraction)) return false;
  // Adds to the midnight that Parse has already stored.
  result.time += hours(hour) + minutes(minute) + seconds(second) + DateTime::Ticks(fraction);
  return ParseZone(in, result);
}

}  // namespace

DateTime DateTime::FromUtc(system_clock::time_point time) {
  return {duration_cast<Ticks>(time.time_since_epoch()) - kYearOne, Kind::Utc, {}};
}

system_clock::time_point DateTime::ToTimePoint() const {
  // The system clock counts nanoseconds and ends long before the year 9999.
  constexpr auto first = ceil<Ticks>(system_clock::time_point::min().time_since_epoch());
  // Both bounds round inwards, so a clamped moment still fits after the conversion to the clock's
  // finer unit.
  constexpr auto last = floor<Ticks>(system_clock::time_point::max().time_since_epoch());
  Ticks moment = time + kYearOne - offset;
  return system_clock::time_point(
      duration_cast<system_clock::duration>(std::clamp(moment, first, last)));
}

std::string DateTime::ToString() const {
  // Keeps the year within four digits and the time of day from being negative.
  Ticks shown = std::clamp<Ticks>(time, Ticks(0), kEnd - kYearOne - Ticks(1));
  auto day = floor<days>(shown);
  year_month_day date{sys_days(day + kYearOne)};
  hh_mm_ss<Ticks> clock{shown - day};
  std::string result;
  result.reserve(40);
  auto add = [&](char before, int digits, int64_t number) {
    if (before) result += before;
    result.resize(result.size() + size_t(digits));
    // Fills the new places from the last digit backwards, which leaves leading zeros: 7 in two
    // digits becomes "07".
    for (auto digit = result.end(); digits > 0; --digits, number /= 10) {
      *--digit = char('0' + number % 10);
    }
  };
  add(0, 4, int(date.year()));
  add('-', 2, unsigned(date.month()));
  add('-', 2, unsigned(date.day()));
  add('T', 2, clock.hours().count());
  add(':', 2, clock.minutes().count());
  add(':', 2, clock.seconds().count());
  if (int64_t ticks = clock.subseconds().count(); ticks != 0) add('.', 7, ticks);
  if (kind == Kind::Utc) result += 'Z';
  if (kind == Kind::Local) {
    // Splits the absolute value, since a negative remainder would not give digits: -90 becomes
    // "-01:30".
    int64_t ahead = offset.count(), far = std::abs(ahead);
    add(ahead < 0 ? '-' : '+', 2, far / 60);
    add(':', 2, far % 60);
  }
  return result;
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
  Scanner in(text);
  int y = 0, m = 1, d = 1;
  if (!in.TakeNumber(4, y)) return std::nullopt;
  if (in.Take('-') && !in.TakeNumber(2, m)) return std::nullopt;
  // Month and day may be missing and then count as 1, but anything longer than "2024-03" must have
  // a day.
  if (text.size() > 7 && !(in.Take('-') && in.TakeNumber(2, d))) return std::nullopt;
  year_month_day date = year(y) / m / d;
  // Rejects dates such as February 30 before they are converted, and the year 0, which would fall
  // below the zero value.
  if (y < 1 || !date.ok()) return std::nullopt;
  DateTime result;
  result.time = sys_days(date).time_since_epoch() - kYearOne;
  if (!in.Done() && !ParseTime(in, result)) return std::nullopt;
  return result;
}

}  // namespace wire
